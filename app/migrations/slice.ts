import { slice } from '../core/slice';
import type { MigrationState } from './types';

const add = ({ migrations }: MigrationState, done: MigrationState['migrations'] = {}): MigrationState => ({
  migrations: { ...migrations, ...done },
});

/** Reset and logout keep what is done: the files of this installation stay in today's shape. */
export const migration = slice<MigrationState>(
  { migrations: {} },
  {
    MIGRATIONS_LOADED: (state, { payload }) => add(state, payload),
    APP_STARTED: (state, { payload }) => add(state, payload.migrations),
    MIGRATION_SUCCEEDED: (state, { payload: { name } }) => add(state, { [name]: true }),
  },
);
