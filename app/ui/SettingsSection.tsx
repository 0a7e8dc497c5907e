import './SettingsSection.css';
import type { ReactNode } from 'react';
import type { OptionRecord } from '../settings/types';
import { ButtonGroup } from './choices';
import { Control } from './Form';
import { Heading } from './layout';
import { useTranslations } from './useTranslations';

export interface SettingsSectionProps {
  readonly icon: string;
  readonly title: string;
  readonly id?: string; // by which other code finds it
  readonly children: ReactNode;
}

/** One subject of the settings page. */
export const SettingsSection = ({ icon, title, id, children }: SettingsSectionProps) => (
  <section className="settings-section" id={id}>
    <Heading icon={icon} title={title} />
    {children}
  </section>
);

interface ChoiceProps<Value extends string | number> {
  readonly question: string;
  readonly options: readonly OptionRecord<Value>[];
  readonly value: Value;
  readonly onChange: (value: Value) => void;
  readonly vertical?: boolean;
}

/** A question with its answers side by side or below each other. */
export function Choice<Value extends string | number>({ question, ...group }: ChoiceProps<Value>) {
  const translations = useTranslations();
  return (
    <div className="choice">
      <Control title={question}>
        <ButtonGroup {...group} translations={translations} />
      </Control>
    </div>
  );
}
