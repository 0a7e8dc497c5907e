import type { Action, ActionType } from '../core/actions';
import { APP, CREDENTIALS, MIGRATIONS, SETTINGS, type StateFile } from '../core/fileNames';
import { removed } from '../core/removed';
import type { StoreAccess, Tools } from '../core/tools';
import { userLogoutWritten } from '../session/actions';
import type { SavedCredentials } from '../session/types';

const signIns: readonly ActionType[] = ['USER_LOGIN_SUCCESS', 'USER_OAUTH_LOGIN_SUCCESS'];
const clearings: readonly ActionType[] = ['USER_PRE_LOGOUT_COMPLETED', 'USER_LOGOUT_SUCCESS'];

/** These outlast a logout. */
const ofThePhone: readonly StateFile[] = [SETTINGS, MIGRATIONS, APP];

const bookLists = /^(book\d+|books|podcasts)\.json$/;

/** The end of a logout and the sign-ins that wait for it: even after a kill nobody finds what was another's. */
export function createChangeOfListener({ dispatch }: StoreAccess, { saving, fail }: Tools) {
  let clearing: Promise<unknown> = Promise.resolve(); // the files of a logout
  let isCleared = true; // nothing of a listener who has left lies on the phone
  const cleared = new Set<StateFile>();
  const arrivals: Action[] = []; // who signs in before that
  let entering: Promise<void> | undefined; // until the new listener's login is on disk

  /** A full storage takes no new text, but it gives up the old one; the former listener's login goes last. */
  async function removeCleared(): Promise<void> {
    const ofTheFormer = [...cleared].filter((name) => name !== CREDENTIALS && !ofThePhone.includes(name));
    await Promise.all(ofTheFormer.map((name) => removed(name, saving.remove(name))));
    await saving.remove(CREDENTIALS);
  }

  /** After this no start would finish the logout: it comes last, when nothing of the former listener is left. */
  async function endLogout(): Promise<void> {
    await clearing;
    try {
      const { login } = (await saving.load(CREDENTIALS)) as SavedCredentials;
      if (login) await removeCleared();
      dispatch(userLogoutWritten());
    } finally {
      isCleared = true;
      for (const signIn of arrivals.splice(0)) dispatch(signIn);
    }
  }

  return {
    /** Whether the action is a sign-in that has to wait; it comes again once the phone is cleared. */
    holdsBack(action: Action): boolean {
      const waits = !isCleared && signIns.includes(action.type);
      if (waits) arrivals.push(action);
      return waits;
    },

    /** Before an action's files are written. */
    beforeSaves({ type }: Action): void {
      if (!clearings.includes(type)) return;
      isCleared = false;
      // what still waits belongs to the listener who leaves
      saving.drop(bookLists);
      saving.release();
    },

    /** What a new listener's other files wait for; nothing once the login is on disk. */
    entering: () => entering,

    /** While they are being written, until `saved`. */
    duringSaves({ type }: Action, files: readonly StateFile[], saved: Promise<unknown>): void {
      if (signIns.includes(type)) {
        entering = saving.settled(CREDENTIALS).then(() => void (entering = undefined));
        saving.expect(entering);
      }
      if (!clearings.includes(type)) return;
      for (const name of files) cleared.add(name);
      const before = clearing;
      clearing = saved.then(() => Promise.all([before, ...files.map(saving.settled)]));
      if (type === 'USER_LOGOUT_SUCCESS') endLogout().catch(fail);
    },
  };
}
