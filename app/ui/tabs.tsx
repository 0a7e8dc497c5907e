import './tabs.css';
import type { TextKey } from '../words/types';
import { walkWithArrows } from './fields';
import { classNames } from './helpers';
import { useAppSelector } from './tools';
import { useTranslations } from './useTranslations';

export interface TabRecord<Type extends string = string> {
  readonly type: Type;
  readonly translation: TextKey; // of its title
}

export interface TabBarProps<Type extends string> {
  readonly tabs: readonly TabRecord<Type>[];
  readonly activeTab: string;
  readonly handleActiveTab: (type: Type) => void;
}

export function TabBar<Type extends string>({ tabs, activeTab, handleActiveTab }: TabBarProps<Type>) {
  const translations = useTranslations();
  return (
    <div className="tab-bar" role="tablist" onKeyDown={walkWithArrows}>
      {tabs.map(({ type, translation }) => (
        <TabBarButton
          key={type}
          title={translations[translation]}
          isSelected={type === activeTab}
          onClick={() => handleActiveTab(type)}
        />
      ))}
    </div>
  );
}

export interface TabBarButtonProps {
  readonly title: string;
  readonly isSelected: boolean;
  readonly onClick: () => void;
}

export const TabBarButton = ({ title, isSelected, onClick }: TabBarButtonProps) => (
  <button type="button" className="tab" role="tab" aria-selected={isSelected} onClick={onClick}>
    {title}
  </button>
);

export interface SegmentedControlProps<Type extends string> {
  readonly buttons: readonly TabRecord<Type>[]; // two
  readonly activeButton: string;
  readonly setActiveButton: (type: Type) => void;
}

export function SegmentedControl<Type extends string>(props: SegmentedControlProps<Type>) {
  const { buttons, activeButton, setActiveButton } = props;
  const translations = useTranslations();
  const isHidden = useAppSelector(({ modal }) => Boolean(modal.currentModal));
  const index = buttons.findIndex(({ type }) => type === activeButton);
  return (
    <div
      className={classNames('segmented', isHidden && 'segmented-behind')}
      role="tablist"
      onKeyDown={walkWithArrows}
    >
      <span className="segmented-track">
        <span className="segmented-mark" style={{ translate: `${index * 100}%` }} />
      </span>
      {buttons.map(({ type, translation }) => (
        <SegmentedControlButton
          key={type}
          title={translations[translation]}
          isActive={type === activeButton}
          onClick={() => setActiveButton(type)}
        />
      ))}
    </div>
  );
}

export interface SegmentedControlButtonProps {
  readonly title: string;
  readonly isActive: boolean;
  readonly onClick: () => void;
}

export const SegmentedControlButton = ({ title, isActive, onClick }: SegmentedControlButtonProps) => (
  <button type="button" className="segment" role="tab" aria-selected={isActive} onClick={onClick}>
    {title}
  </button>
);

export interface TabButtonProps {
  readonly label: string;
  readonly onClick: () => void;
  readonly className?: string; // "active" for the current tab
}

/** A large title of a dialog that switches what it shows. */
export const TabButton = ({ label, onClick, className }: TabButtonProps) => (
  <button
    type="button"
    className={classNames('tab-button', className)}
    aria-current={className === 'active' || undefined}
    onClick={onClick}
  >
    {label}
  </button>
);
