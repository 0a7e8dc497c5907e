import { slice } from '../core/slice';
import type { RootState } from '../core/state';

const none: RootState['notification'] = { current: null };

export const notification = slice<RootState['notification']>(none, {
  NOTIFICATION_SET: (_notification, { payload }) => ({ current: payload }),
  NOTIFICATION_UNSET: () => none,
  USER_PRE_LOGOUT_COMPLETED: () => none,
});
