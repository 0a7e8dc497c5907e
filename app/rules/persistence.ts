import type { Action } from '../core/actions';
import { BOOKS, PODCASTS, SETTINGS, type StateFile } from '../core/fileNames';
import type { Handler } from '../core/tools';
import { createChangeOfListener } from './changeOfListener';
import { createLibraryFiles, type Save } from './libraryFiles';
import { fileToStateFunction } from './savedState';
import { saves } from './saves';

/** The only writer of the saved state: after an action and all that follows it, its files are written anew. */
export const persistenceMiddleware: Handler = (store, tools) => {
  const { saving, fail } = tools;
  const library = createLibraryFiles(store, tools);
  const change = createChangeOfListener(store, tools);

  async function saveAll(save: Save, files: readonly StateFile[]): Promise<void> {
    // killed before a new listener's login is on disk, the phone must hold nothing else of that listener
    const entering = change.entering();
    if (entering && !save.state.user.leaving) await entering;
    for (const file of files) {
      if (file === BOOKS || file === PODCASTS) {
        await library.saveBookAndPodcastData(file, save);
        continue;
      }
      const data = fileToStateFunction[file](save.state);
      if (data === undefined) continue;
      saving.save(file, () => JSON.stringify(data), save.snapshot).catch(fail);
      // nothing of the listener who leaves goes before the phone knows about that
      if (file === SETTINGS && save.state.user.leaving) await saving.settled(file);
    }
  }

  return (next) => (action) => {
    const taken = action as Action;
    if (change.holdsBack(taken)) return;
    next(action);
    library.plan(taken);
    const files = saves[taken.type];
    if (!files) return;
    change.beforeSaves(taken);
    const save = { action: taken, state: store.getState(), snapshot: saving.nextSnapshot() };
    const saved = saveAll(save, files).catch(fail);
    change.duringSaves(taken, files, saved);
  };
};
