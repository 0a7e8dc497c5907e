import { createElement, lazy, memo, useState, type ComponentType } from 'react';
import { comesLater } from '../core/lateParts';
import { allTexts } from '../words/actions';
import { fetchIcons } from './icons/lookup';

/** A component that the first picture can do without. */
export function later<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  let loaded: ComponentType<Props> | undefined;
  const fetch = comesLater(async () => {
    const [component] = await Promise.all([load(), fetchIcons(), allTexts]);
    loaded = component;
    return { default: component };
  });
  const Lazy = lazy(fetch) as unknown as ComponentType<Props>;
  // what is there already is drawn at once, without the blink of a lazy component
  return memo(function Later(props: Props) {
    const [Shown] = useState(() => loaded ?? Lazy);
    return createElement(Shown, props);
  });
}
