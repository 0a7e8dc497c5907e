import { historyResetHistoryFromBooksPositions } from '../../history/actions';
import { librarySetBookPosition, librarySetFileState, librarySetBookState } from '../../library/creators';
import { addSizeAndLengthToFiles } from '../../library/books/lengths';
import type { FileRecord } from '../../server/types';
import { playerCommandStop } from '../actions';
import { playerCommandStartBook } from '../creators';
import type { Engine, WorkTable } from './engine';

interface Place {
  readonly fileId: number;
  readonly position: number; // seconds
}

/** The same place in other tracks of the same recording, counted from its beginning. */
function sameIn(tracks: readonly FileRecord[], heard: readonly FileRecord[], place: Place): Place {
  const start = ({ RunningLength = 0, Length }: FileRecord) => RunningLength - Length;
  const track = heard.find(({ Id }) => Id === place.fileId);
  if (!track) return place;
  const seconds = start(track) + place.position;
  const now = tracks.findLast((file) => start(file) <= seconds) ?? tracks[0];
  return now ? { fileId: now.Id, position: seconds - start(now) } : place;
}

/** Gives what is to follow as soon as the tracks have changed. */
function movePlaces({ dispatch, getState, tools: { phone } }: Engine): () => void {
  const { books, serverBooks } = getState().library;
  let goOn = () => {};
  for (const { Id, IsSample, Files } of books) {
    const told = IsSample && Files && serverBooks.find((book) => book.Id === Id);
    if (!told || told.IsSample || !told.Files) continue;
    const tracks = addSizeAndLengthToFiles(told.Files);
    const move = (place: Place) => sameIn(tracks, Files, place);

    const { bookId, fileId, playing, position = 0 } = getState().player;
    const loaded = bookId === Id && fileId !== null ? move({ fileId, position }) : null;
    if (loaded && loaded.fileId !== fileId) {
      dispatch(playerCommandStop(false));
      if (playing) goOn = () => dispatch(playerCommandStartBook(Id, loaded.fileId, loaded.position));
    }

    const time = new Date(phone.clock.now());
    const { history } = getState();
    const { files = {}, last } = history.books[Id] ?? {};
    if (last) {
      const moved = { ...last, ...move(last), time };
      const entry = { files, last: moved };
      dispatch(
        historyResetHistoryFromBooksPositions({ ...history, books: { ...history.books, [Id]: entry } }),
      );
      dispatch(librarySetBookState(Id, { LastListenedFile: moved.fileId }));
      for (const file of Files)
        if (file.Listened && file.Id > moved.fileId)
          dispatch(librarySetFileState(Id, file.Id, { Listened: false }));
    }
    const known = getState().library.booksPosition.find(({ BookId }) => BookId === Id);
    if (known) {
      const moved = move({ fileId: known.FileIndex, position: known.FilePosition });
      dispatch(
        librarySetBookPosition({
          ...known,
          FileIndex: moved.fileId,
          FilePosition: moved.position,
          Date: time,
        }),
      );
    }
  }
  return goOn;
}

export const previewCommands: WorkTable = {
  PLAYER_COMMAND_KEEP_PLACES_OF_PREVIEWS({ actionCreator: merge }, _state, engine) {
    const goOn = movePlaces(engine);
    engine.dispatch(merge());
    goOn();
  },
};
