import './Label.css';
import type { ReactNode } from 'react';
import { classNames } from './helpers';
import { later } from './later';
import type { LabelAlignment, LabelMargin, LabelPadding, LabelStyle, LabelType } from './types';

const Markup = later(async () => (await import('./markup')).Markup);

export interface LabelProps {
  readonly type?: LabelType;
  readonly style?: LabelStyle; // none: the colour around it
  readonly margin?: LabelMargin;
  readonly padding?: LabelPadding;
  readonly alignment?: LabelAlignment;
  readonly truncate?: boolean; // one line, cut with an ellipsis
  readonly markup?: boolean; // the first text that is not empty, with its formatting
  readonly extraClass?: string;
  readonly children?: ReactNode;
}

const firstText = (content: ReactNode): string => {
  const pieces: readonly unknown[] = Array.isArray(content) ? content : [content];
  const piece = pieces.find((piece) => piece !== true && Boolean(piece));
  return piece === undefined ? '' : String(piece);
};

export function Label(props: LabelProps) {
  const { type = 'NORMAL', style, margin, alignment, truncate, markup, extraClass, children } = props;
  const padding = props.padding ?? (margin ? 'NONE' : 'SMALL');
  const className = classNames(
    'label',
    `label-${type.toLowerCase()}`,
    style && `label-${style.toLowerCase()}`,
    margin && `label-margin-${margin.toLowerCase()}`,
    `label-padding-${padding.toLowerCase()}`,
    alignment && `label-${alignment.toLowerCase()}`,
    truncate && 'label-truncate',
    markup && 'label-markup',
    extraClass,
  );
  if (markup) return <Markup className={className} html={firstText(children)} />;
  return <p className={className}>{children}</p>;
}
