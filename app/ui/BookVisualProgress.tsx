import './BookVisualProgress.css';
import type { DownloadRange } from '../library/types';
import { classNames } from './helpers';

/** Lengths are seconds. */
export interface BookVisualProgressProps {
  readonly RemainingLength?: number;
  readonly TotalLength?: number;
  readonly DownloadedRanges?: readonly DownloadRange[];
  readonly hideListenedProgress?: boolean;
  readonly hideDownloadProgress?: boolean;
  readonly useThinProgress?: boolean;
  readonly useColoredProgress?: boolean;
  readonly displayCurrentDownload?: boolean; // the track being downloaded, joined to what is there
  readonly extraClass?: string;
}

/** How far a book has been heard, and which stretches of it are on the phone. */
export function BookVisualProgress(props: BookVisualProgressProps) {
  const { RemainingLength = 0, TotalLength, DownloadedRanges = [], displayCurrentDownload: joined } = props;
  const { hideListenedProgress, hideDownloadProgress, useThinProgress, useColoredProgress } = props;
  const percent = (length: number) => (TotalLength ? (100 * length) / TotalLength : 0);
  const heard = TotalLength ? 100 - percent(RemainingLength) : 0;
  const listened = heard > 0 ? Math.max(1, Math.round(heard)) : 0; // a book just begun shows it

  return (
    <span
      className={classNames(
        'bar',
        useThinProgress && 'bar-thin',
        useColoredProgress && 'bar-coloured',
        !hideListenedProgress && !hideDownloadProgress && 'bar-both',
        props.extraClass,
      )}
      aria-hidden="true"
    >
      {!hideListenedProgress && <span className="bar-listened" style={{ width: `${listened}%` }} />}
      {!hideDownloadProgress &&
        DownloadedRanges.map(({ start, end, total, current }, index) => {
          if (current && !joined) return null;
          return (
            <span
              key={start}
              className={classNames(
                'bar-loaded',
                current && 'current',
                joined && DownloadedRanges[index - 1]?.end === start && 'joins-before',
                joined && DownloadedRanges[index + 1]?.start === end && 'joins-after',
              )}
              style={{ left: `${Math.round(percent(start))}%`, width: `${Math.round(percent(total))}%` }}
            />
          );
        })}
    </span>
  );
}
