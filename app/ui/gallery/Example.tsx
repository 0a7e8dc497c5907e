import type { ReactNode } from 'react';

interface ExampleProps {
  readonly title: string;
  readonly wide?: boolean;
  readonly children: ReactNode;
}

export const Example = ({ title, wide, children }: ExampleProps) => (
  <section className={wide ? 'gallery-set wide' : 'gallery-set'}>
    <h2 className="gallery-caption">{title}</h2>
    {children}
  </section>
);

/** Shows a control as it looks while a finger or the keyboard is on it; tools/pictures.mjs sees to it. */
export const Forced = ({ state, children }: { readonly state: string; readonly children: ReactNode }) => (
  <div data-force={state}>{children}</div>
);
