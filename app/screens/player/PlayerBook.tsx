/*
 * Renders one row of a list of books that can be resumed, with cover, words, progress and one
 * button at the end. The tile selector supplies the texts and the bar, a second selector the
 * percentage, and both the large button and the kids' button send the same resume command. The
 * component is memoized on its two plain props, so a parent that renders again leaves unchanged
 * rows alone.
 */
import './PlayerBook.css';
import { memo, useMemo } from 'react';
import { shallowEqual } from 'react-redux';
import { getListenedProgress } from '../../library/books/progress';
import { findBook } from '../../library/queries';
import { playerCommandResumeBook } from '../../playback/actions';
import { openMenu } from '../../sheets/actions';
import { BookImage } from '../../ui/BookImage';
import { BookVisualProgress } from '../../ui/BookVisualProgress';
import { BookWords } from '../../ui/BookWords';
import { Button } from '../../ui/Button';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { DownloadMark, withBold } from '../library/Tile';
import { selectBookTile } from '../library/tiles';

/**
 * One shared object, so the image gets the same reference at each render. The picture itself is
 * passed as imgSrc.
 */
const noBook = {};

export interface PlayerBookProps {
  readonly bookId: number;
  /**
   * Decides the last button: children get a second way to play, others the menu of the book.
   */
  readonly isKidsMode: boolean;
}

/** A book that can be gone on with: a tap anywhere plays it. */
export const PlayerBook = memo(function PlayerBook({ bookId, isKidsMode }: PlayerBookProps) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const { addresses } = useTools().phone;
  // Kept until the book or the addresses change, so that the row does not build a new selector at
  // every render.
  const select = useMemo(() => selectBookTile(bookId, addresses), [bookId, addresses]);
  // Compares the tile field by field; a new object with equal values causes no render.
  const tile = useAppSelector(select, shallowEqual);
  const percent = useAppSelector(({ library }) => {
    const book = findBook(library, bookId);
    // A book that is not in the library counts as not heard at all.
    return book ? getListenedProgress(book) : 0;
  });
  // Without a tile the row is left out. The hooks above have to run in either case.
  if (!tile) return null;

  // Here heard is a share of 100, as the bar's total is 100: with 30 heard, 70 remain.
  const { name, kind, author, cover, time, heard } = tile;
  const resume = () => dispatch(playerCommandResumeBook(bookId));
  const resumeLabel = `${texts.libraryStartPlayer} ${name}`;
  return (
    <article className="played-book">
      <button type="button" className="played-open" aria-label={resumeLabel} onClick={resume} />
      {cover && <BookImage book={noBook} imgSrc={cover} rounded shadow />}
      <BookWords kind={kind} name={name} author={author} extraClass="played-words">
        <p className="played-time">
          <DownloadMark {...tile} />
          <span>{withBold(time)}</span>
        </p>
        <div className="played-heard">
          <BookVisualProgress
            RemainingLength={100 - heard}
            TotalLength={100}
            useThinProgress
            hideDownloadProgress
          />
          <span>{percent}%</span>
        </div>
      </BookWords>
      {isKidsMode ? (
        <Button type="ICON" icon="fas fa-play-circle" title={resumeLabel} onClick={resume} />
      ) : (
        <Button
          type="ICON"
          icon="fas fa-ellipsis"
          title={`${texts.libraryBookMenuOpen} ${name}`}
          onClick={() => dispatch(openMenu(bookId, name))}
        />
      )}
    </article>
  );
});
