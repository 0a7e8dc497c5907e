import { syncBookmarks } from '../bookmarks/actions';
import type { FollowUps } from '../core/rules';

export const bookmarkRules: FollowUps = {
  ADD_BOOKMARK: [syncBookmarks],
  DELETE_BOOKMARK: [syncBookmarks],
};
