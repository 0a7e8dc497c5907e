import './BookTextProgress.css';
import {
  progressDownloaded,
  progressListened,
  progressRemaining,
  progressRemainingDownloaded,
} from '../../library/books/progress';
import type { BookRecord } from '../../library/types';
import { settingsSetValue } from '../../settings/actions';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { nextItemCyclic } from '../../ui/helpers';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

export interface BookTextProgressProps extends Pick<
  BookRecord,
  | 'Listened'
  | 'ListenedLength'
  | 'DownloadedLength'
  | 'RemainingDownloadedLength'
  | 'RemainingLength'
  | 'TotalLength'
> {
  readonly BookId: number;
}

const texts = {
  RD: progressRemainingDownloaded,
  R: progressRemaining,
  D: progressDownloaded,
  L: progressListened,
} as const;

/** One of four ways to tell how far a book has got; the arrows step through them, for all books at once. */
export function BookTextProgress({ BookId, ...lengths }: BookTextProgressProps) {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const settings = useAppSelector((state) => state.settings);
  const { bookInfo } = settings.user;
  const step = (forward: boolean) => {
    const next = nextItemCyclic(settings.bookTextProgressOptions, bookInfo, forward);
    if (next) dispatch(settingsSetValue('bookInfo', next));
  };
  return (
    <div className="text-progress">
      <Button
        type="ICON"
        style="LIGHT"
        icon="fas fa-arrow-circle-left"
        title={translations.libraryBookTextProgressBackAction}
        onClick={(event) => {
          event.stopPropagation();
          step(true);
        }}
      />
      <Label type="SMALL" alignment="CENTER" extraClass="text-progress-text" markup>
        {texts[bookInfo]?.({ Id: BookId, ...lengths }, translations, settings)}
      </Label>
      <Button
        type="ICON"
        style="LIGHT"
        icon="fas fa-arrow-circle-right"
        title={translations.libraryBookTextProgressNextAction}
        onClick={(event) => {
          event.stopPropagation();
          step(false);
        }}
      />
    </div>
  );
}
