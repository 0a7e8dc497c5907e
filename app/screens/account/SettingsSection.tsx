import './account.css';
import type { ReactNode } from 'react';
import { Heading } from '../../ui/layout';

export interface SettingsSectionProps {
  readonly icon: string;
  readonly title: string;
  readonly children: ReactNode;
}

/** One subject of the settings page. */
export const SettingsSection = ({ icon, title, children }: SettingsSectionProps) => (
  <section className="settings-section">
    <Heading icon={icon} title={title} />
    {children}
  </section>
);
