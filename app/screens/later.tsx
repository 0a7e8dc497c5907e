import { fetchDrawings } from '../ui/icons/Icon';
import { createElement, lazy, useState, type ComponentType } from 'react';

const fetches: (() => Promise<unknown>)[] = [];

/** A component that the first picture can do without. It is fetched right after it, ahead of the first tap. */
export function later<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  let loaded: ComponentType<Props> | undefined;
  const fetch = async () => {
    const [component] = await Promise.all([load(), fetchDrawings()]);
    loaded = component;
    return { default: component };
  };
  const Lazy = lazy(fetch) as unknown as ComponentType<Props>;
  fetches.push(fetch);
  // what is there already is drawn at once, without the blink of a lazy component
  return function Later(props: Props) {
    const [Shown] = useState(() => loaded ?? Lazy);
    return createElement(Shown, props);
  };
}

/** What cannot be fetched now is fetched when it is shown. */
export const fetchLaterScreens = () => fetches.forEach((fetch) => void fetch().catch(() => {}));
