import './Tile.css';
import type { ReactNode } from 'react';
import type { ViewType } from '../../settings/types';
import { BookImage } from '../../ui/BookImage';
import { BookVisualProgress } from '../../ui/BookVisualProgress';
import { BookWords } from '../../ui/BookWords';
import { Button } from '../../ui/Button';
import { CircularProgress } from '../../ui/buttons';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';
import type { Tile } from './tiles';

const noBook = {};

export const withBold = (text: string): ReactNode =>
  text.split(/<\/?b>/).map((part, index) => (index % 2 ? <b key={index}>{part}</b> : part));

/** Tells whether the book can be heard without a connection. */
export function DownloadMark({ download, downloadLabel, downloaded }: Tile) {
  if (download === 'none') return null;
  if (download === 'running') return <CircularProgress small progress={downloaded} title={downloadLabel} />;
  return (
    <span
      className={classNames('tile-mark', download !== 'part' && 'ready')}
      role="img"
      aria-label={downloadLabel}
    >
      <Icon icon={download === 'all' ? 'fas fa-circle-arrow-down' : 'fal fa-circle-arrow-down'} />
    </span>
  );
}

export interface TileViewProps {
  readonly tile: Tile;
  readonly view: ViewType;
  readonly kindClass: string; // by which other code finds it
  readonly onOpen: () => void;
  readonly onControl: () => void;
  readonly onMenu?: () => void;
}

function Foot({ tile, view, onControl, onMenu }: TileViewProps) {
  const { time, heard, menuLabel, control, controlLabel } = tile;
  return (
    <div className="tile-foot">
      <div className="tile-progress">
        {time && (
          <p className="tile-time">
            {view !== 'GRID_VIEW' && <DownloadMark {...tile} />}
            {withBold(time)}
          </p>
        )}
        {heard > 0 && (
          <BookVisualProgress
            RemainingLength={100 - heard}
            TotalLength={100}
            useThinProgress
            hideDownloadProgress
          />
        )}
      </div>
      {menuLabel && <Button type="ICON" icon="fas fa-ellipsis" title={menuLabel} onClick={onMenu} />}
      {control === 'none' ? (
        <span className="tile-play" aria-hidden="true" />
      ) : (
        <button
          type="button"
          className={classNames('tile-play', control !== 'start' && 'current')}
          aria-label={controlLabel}
          onClick={onControl}
        >
          <Icon icon={control === 'pause' ? 'fas fa-pause' : 'fas fa-play'} />
        </button>
      )}
    </div>
  );
}

/** A book or a podcast in the list. A tap anywhere opens it; its buttons lie above that. */
export function TileView(props: TileViewProps) {
  const { tile, view, kindClass, onOpen } = props;
  const { name, kind, author, narrator, openLabel, cover, finishedLabel } = tile;
  const isGrid = view === 'GRID_VIEW';
  const hasFoot = tile.time || tile.control !== 'none' || (tile.menuLabel && !isGrid);
  return (
    <article className={classNames('tile', isGrid && 'tile-cell', kindClass)}>
      <button type="button" className="tile-open" aria-label={openLabel} onClick={onOpen} />
      {(cover || isGrid) && (
        <div className="tile-cover">
          <BookImage book={noBook} imgSrc={cover} size={isGrid ? 'FULL' : 'THUMBNAIL'} rounded />
          {finishedLabel && (
            <span className="cover-mark" role="img" aria-label={finishedLabel}>
              <Icon icon="fas fa-check" />
            </span>
          )}
        </div>
      )}
      <BookWords
        kind={
          <>
            {isGrid && <DownloadMark {...tile} />}
            {kind}
          </>
        }
        name={name}
        author={author}
        narrator={isGrid ? undefined : narrator}
        look={isGrid ? 'CARD' : 'ROW'}
        extraClass="tile-words"
      />
      {hasFoot && <Foot {...props} />}
    </article>
  );
}
