import { action } from '../core/actions';
import type { MigrationStep } from './types';

declare module '../core/actions' {
  interface Actions {
    MIGRATION_SUCCEEDED: { readonly name: MigrationStep };
  }
}

export const migrationSucceeded = (name: MigrationStep) => action('MIGRATION_SUCCEEDED', { name });
