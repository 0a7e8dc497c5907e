import './layout.css';
import type { CSSProperties, ReactNode } from 'react';
import { asButton } from './buttons';
import { classNames } from './helpers';
import { Icon } from './icons/Icon';
import type { FlexJustification, FlexType, FontWeight } from './types';

type Step = 0 | 1 | 2 | 3 | 4 | 5;

export interface InsetProps {
  readonly px?: Step;
  readonly py?: Step;
  readonly pl?: Step;
  readonly pr?: Step;
  readonly pt?: Step;
  readonly pb?: Step;
  readonly mx?: Step;
  readonly my?: Step;
  readonly ml?: Step;
  readonly mr?: Step;
  readonly mt?: Step;
  readonly mb?: Step;
  readonly flexType?: FlexType;
  readonly flexJustification?: FlexJustification; // together with flexType
  readonly flexFill?: boolean;
  readonly center?: boolean;
  readonly extraClass?: string;
  readonly children?: ReactNode;
}

const justify = {
  START: 'flex-start',
  END: 'flex-end',
  CENTER: 'center',
  BETWEEN: 'space-between',
  AROUND: 'space-around',
  EVENLY: 'space-evenly',
} as const satisfies Record<FlexJustification, string>;

const space = (...steps: readonly (Step | undefined)[]) => {
  const step = steps.find((step) => typeof step === 'number');
  return step && `var(--space-${step})`;
};

/** A box that spaces and arranges what it holds. */
export function Inset(props: InsetProps) {
  const { px, py, pl, pr, pt, pb, mx, my, ml, mr, mt, mb } = props;
  const { flexType, flexJustification, flexFill, center, extraClass, children } = props;
  const style: CSSProperties = {
    paddingLeft: space(pl, px),
    paddingRight: space(pr, px),
    paddingTop: space(pt, py),
    paddingBottom: space(pb, py),
    marginLeft: space(ml, mx),
    marginRight: space(mr, mx),
    marginTop: space(mt, my),
    marginBottom: space(mb, my),
    justifyContent: flexType && flexJustification && justify[flexJustification],
  };
  const className = classNames(
    flexType && `inset-${flexType.toLowerCase()}`,
    flexFill && 'inset-fill',
    center && 'inset-center',
    extraClass,
  );
  return (
    <div className={className} style={style}>
      {children}
    </div>
  );
}

export interface CardProps {
  readonly onClick?: () => void; // makes the whole card a button
  readonly label?: string; // of that button
  readonly extraClass?: string; // "card-shadow" raises it, "active" marks it as chosen
  readonly children?: ReactNode;
}

export const Card = ({ onClick, label, extraClass, children }: CardProps) => (
  <div className={classNames('card', extraClass)} {...(onClick && asButton(onClick, label))}>
    {children}
  </div>
);

/** The words of the store that colour a badge; any other one leaves it plain. */
const badgeTypes: readonly unknown[] = ['primary', 'success', 'warning', 'danger'];

export interface BadgeProps {
  readonly type?: string;
  readonly fontWeight?: FontWeight; // none: bold
  readonly extraClass?: string;
  readonly children?: ReactNode;
}

export const Badge = ({ type, fontWeight, extraClass, children }: BadgeProps) => (
  <span className={classNames('badge', badgeTypes.includes(type) && `badge-${type}`, fontWeight, extraClass)}>
    {children}
  </span>
);

export const Heading = ({ title, icon }: { readonly title: string; readonly icon?: string }) => (
  <h2 className="heading">
    {icon && <Icon icon={icon} />}
    {title}
  </h2>
);

export const Separator = () => <hr className="separator" aria-hidden="true" />;
