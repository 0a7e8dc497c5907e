import { memo } from 'react';
import type { FrameParts, ScreenProps } from '../frame/types';
import { later } from '../ui/later';
import { AccountTabBar } from './account/AccountTabBar';
import { Library } from './library/Library';
import { ListControl } from './library/ListControl';

const OtherScreen = later(async () => (await import('./parts')).OtherScreen);

const Screen = memo(({ section, subsection, ...inputs }: ScreenProps) =>
  section === 'LIBRARY' && !subsection ? (
    <Library {...inputs} />
  ) : (
    <OtherScreen section={section} subsection={subsection} {...inputs} />
  ),
);

/**
 * What stands in the frame. Only what is imported here is fetched before the first picture, but with all
 * exports of each file: what later screens, dialogs and handlers need goes into files of its own.
 */
export const parts: FrameParts = {
  Screen,
  AccountTabBar,
  ListControl,
  MiniPlayer: later(async () => (await import('./parts')).MiniPlayer),
  Sheets: later(async () => (await import('./parts')).Sheets),
  Dialog: later(async () => (await import('./parts')).Dialog),
};
