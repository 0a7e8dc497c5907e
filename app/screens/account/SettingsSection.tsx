import './account.css';
import type { ReactNode } from 'react';
import { Heading } from '../../ui/layout';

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
