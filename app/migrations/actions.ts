import { action } from '../core/actions';
import type { MigrationState, MigrationStep } from './types';

declare module '../core/actions' {
  interface Actions {
    MIGRATIONS_LOADED: MigrationState['migrations'];
    MIGRATION_SUCCEEDED: { readonly name: MigrationStep };
  }
}

/** Before the first step is told as done, so that its file never loses the former ones. */
export const migrationsLoaded = (migrations: MigrationState['migrations']) =>
  action('MIGRATIONS_LOADED', migrations);
export const migrationSucceeded = (name: MigrationStep) => action('MIGRATION_SUCCEEDED', { name });
