/*
 * Connects one book in the store with the tile that draws it: a selector made for the book id
 * supplies the data, and taps become player, page or menu actions. In kids mode a tap on the tile
 * controls playback instead of opening the book's page.
 */
import { memo, useMemo } from 'react';
import { shallowEqual } from 'react-redux';
import { librarySetDisplayedBookId } from '../../library/actions';
import { playerCommandGoOn, playerCommandPause, playerCommandResumeBook } from '../../playback/actions';
import type { ViewType } from '../../settings/types';
import { openMenu } from '../../sheets/actions';
import { lookUp } from '../../ui/names';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { TileView } from './Tile';
import { selectBookTile } from './tiles';

export interface BookProps {
  readonly bookId: number;
  readonly view: ViewType;
}

/** One book of the library, wherever books are listed. */
export const Book = memo(function Book({ bookId, view }: BookProps) {
  const dispatch = useAppDispatch();
  const { addresses } = useTools().phone;
  // Rebuilt only when the id or the addresses change, so the same selector serves all renders in
  // between.
  const select = useMemo(() => selectBookTile(bookId, addresses), [bookId, addresses]);
  // Compared field by field, so a new tile object with equal values does not redraw the book.
  const tile = useAppSelector(select, shallowEqual);
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  if (!tile) return null;

  // At most one branch applies, and any other control value does nothing. Only starting names the
  // book; going on and pausing address the player as it is.
  const play = () => {
    if (tile.control === 'play') dispatch(playerCommandGoOn());
    if (tile.control === 'start') dispatch(playerCommandResumeBook(bookId));
    if (tile.control === 'pause') dispatch(playerCommandPause());
  };
  return (
    <TileView
      tile={tile}
      view={view}
      kindClass={lookUp.bookItem}
      onOpen={isKidsMode ? play : () => dispatch(librarySetDisplayedBookId(bookId))}
      onControl={play}
      onMenu={() => dispatch(openMenu(bookId, tile.name))}
    />
  );
});
