import type { FollowUps } from '../core/rules';
import { syncMessages } from '../messages/actions';
import { updatePushBadge } from '../push/actions';

export const messagesRules: FollowUps = {
  FETCH_MESSAGES_SUCCESS: [updatePushBadge],
  MARK_MESSAGE_AS_READ: [updatePushBadge, syncMessages],
  MARK_ALL_MESSAGES_AS_READ: [updatePushBadge, syncMessages],
  SET_CATALOG_DATE: [syncMessages],
  SET_BROWSER_DATE: [syncMessages],
};
