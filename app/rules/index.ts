import type { FollowUps } from '../core/rules';
import { accountRules } from './account';
import { bookmarkRules } from './bookmarks';
import { catalogRules } from './catalog';
import { diagnosticsRules } from './diagnostics';
import { dialogsRules } from './dialogs';
import { expectingRules } from './expecting';
import { foldersRules } from './folders';
import { kidsRules } from './kids';
import { libraryRules } from './library';
import { messagesRules } from './messages';
import { playbackRules } from './playback';
import { pushRules } from './push';
import { sessionRules } from './session';
import { settingsRules } from './settings';
import { subscriptionRules } from './subscription';
import { synchronizationRules } from './synchronization';

/** What follows what, subject by subject. */
export const followUps: readonly FollowUps[] = [
  accountRules,
  bookmarkRules,
  catalogRules,
  diagnosticsRules,
  dialogsRules,
  expectingRules,
  foldersRules,
  kidsRules,
  libraryRules,
  messagesRules,
  playbackRules,
  pushRules,
  sessionRules,
  settingsRules,
  subscriptionRules,
  synchronizationRules,
];
