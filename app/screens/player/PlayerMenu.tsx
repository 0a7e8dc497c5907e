/*
 * Provides the menu frame for whatever is playing, and two helpers for the menus that fill it. The
 * caller supplies title, lines and entries; the frame adds the choices of how to seek and how time
 * is shown, and stores them as settings. The length helper turns minutes into text, and the
 * library helper returns a function to call just before a book is opened there.
 */
import './PlayerMenu.css';
import type { ReactNode } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../../core/state';
import { Dialog } from '../../frame/Dialog';
import { libraryClearHistory } from '../../library/actions';
import { settingsSetValue } from '../../settings/actions';
import { Button } from '../../ui/Button';
import { ButtonGroup } from '../../ui/choices';
import { Label } from '../../ui/Label';
import { Heading } from '../../ui/layout';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

export interface PlayerMenuProps {
  readonly title: string;
  /**
   * Empty, null and undefined lines are skipped. Bold goes by index, so if the first one is
   * missing, no other takes its place.
   */
  readonly lines: readonly (string | null | undefined)[]; // what is told of the title, the first one bold
  /**
   * Hides only the choice of seek buttons; the one for the time display is there in any case.
   */
  readonly canSkipTracks: boolean;
  /**
   * May be left out; the choice is then stored and the menu stays as it is.
   */
  readonly onChoose?: () => void; // before a choice about the player is stored
  readonly children: ReactNode; // the entries
}

/** Whole minutes as "1 h 5 min"; without the hours where there are none, if that is wished for. */
export function useLengthText(minutes: number, skipHoursIfPossible = false): string {
  const { timeHours, timeMinutes } = useTranslations();
  // 65 minutes give 1 hour and a rest of 5. For 45 the hours are 0, which is written out as "0 h
  // 45 min" unless skipping is asked for, which gives "45 min". The words come from the
  // translations, and minutes should be whole, as nothing is rounded here.
  const hours = Math.floor(minutes / 60);
  const rest = `${minutes % 60} ${timeMinutes}`;
  return hours || !skipHoursIfPossible ? `${hours} ${timeHours} ${rest}` : rest;
}

/** Makes the page that opens in the library the first one of a new way. */
export function useClearWayInLibrary() {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  // The history is looked at when the returned function is called, not when the menu was rendered.
  // An empty one causes no dispatch.
  return () => getState().library.history.length && dispatch(libraryClearHistory());
}

export const MenuEntry = ({
  icon,
  title,
  onClick,
}: {
  readonly icon: string;
  readonly title: string;
  readonly onClick: () => void;
}) => <Button icon={icon} title={title} onClick={onClick} />;

/** What is playing, where it leads, and how the player works. */
export function PlayerMenu({ title, lines, canSkipTracks, onChoose, children }: PlayerMenuProps) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const { seekTypeOptions, timeTypeOptions } = useAppSelector(({ settings }) => settings);
  const seekType = useAppSelector(({ settings }) => settings.user.seekType);
  const timeType = useAppSelector(({ settings }) => settings.user.timeType);
  return (
    <Dialog title={title} closeTitle={texts.playerMenuClose} isFullScreen>
      <div>
        {lines.map(
          (line, index) =>
            line && (
              <Label key={line} type={index ? 'NORMAL' : 'BOLD'} padding="NONE">
                {line}
              </Label>
            ),
        )}
      </div>
      <div className="dialog-buttons">{children}</div>
      {canSkipTracks && (
        <section className="player-menu-choice">
          <Heading icon="fas fa-undo" title={texts.playerMenuChangeSeekType} />
          <ButtonGroup
            label={texts.playerMenuChangeSeekType}
            options={seekTypeOptions}
            value={seekType}
            translations={texts}
            onChange={(value) => {
              // Runs before the setting changes, so a caller that hides the menu here has asked
              // for that by the time the new value arrives.
              onChoose?.();
              dispatch(settingsSetValue('seekType', value));
            }}
          />
        </section>
      )}
      <section className="player-menu-choice">
        <Heading icon="fas fa-clock" title={texts.playerMenuChangeTimeType} />
        <ButtonGroup
          vertical
          label={texts.playerMenuChangeTimeType}
          options={timeTypeOptions}
          value={timeType}
          translations={texts}
          onChange={(value) => {
            // Same order as for the seek type above.
            onChoose?.();
            dispatch(settingsSetValue('timeType', value));
          }}
        />
      </section>
    </Dialog>
  );
}
