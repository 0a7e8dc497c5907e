import type { ActionMeta } from '../../core/actions';
import type { CatalogState } from '../types';

type Marks = Pick<CatalogState, 'fetching' | 'loadingMore' | 'errors' | 'abortControllers'>;
type Report = { readonly meta?: ActionMeta };

export function without<T>(map: Readonly<Record<string, T>>, key: string): Readonly<Record<string, T>> {
  const { [key]: _, ...rest } = map;
  return rest;
}

/** The marks of a request that begins; `isFurther`: it brings more, or anew, of a page that stays in sight. */
export function getStartProps(
  { fetching, loadingMore, errors, abortControllers }: Marks,
  { meta: { key = '', abort } = {} }: Report,
  isFurther = false,
): Marks {
  return {
    fetching: { ...fetching, [key]: true },
    loadingMore: { ...loadingMore, [key]: isFurther },
    errors: without(errors, key),
    abortControllers: abort ? { ...abortControllers, [key]: abort } : abortControllers,
  };
}

export function getSuccessProps(
  { fetching, loadingMore, errors, abortControllers }: Marks,
  { meta: { key = '' } = {} }: Report,
): Marks {
  return {
    fetching: without(fetching, key),
    loadingMore: without(loadingMore, key),
    errors: without(errors, key),
    abortControllers: without(abortControllers, key),
  };
}

/** Whether the page that has asked still waits; after a step back nobody does. */
export const isAwaited = (
  { fetching }: Pick<Marks, 'fetching'>,
  { meta: { key = '' } = {} }: Report,
): boolean => Boolean(fetching[key]);

/** A request that was cancelled has not failed: whoever needs its answer asks again. */
export function getFailureProps(marks: Marks, report: Report): Marks {
  const key = report.meta?.key ?? '';
  const isCancelled = marks.abortControllers[key]?.signal.aborted;
  const ended = getSuccessProps(marks, report);
  return isCancelled || !isAwaited(marks, report)
    ? ended
    : { ...ended, errors: { ...ended.errors, [key]: true } };
}

// Rows for the slice's tables.

export const started = (catalog: CatalogState, report: Report): CatalogState => ({
  ...catalog,
  ...getStartProps(catalog, report),
});
export const ended = (catalog: CatalogState, report: Report): CatalogState => ({
  ...catalog,
  ...getSuccessProps(catalog, report),
});
export const failed = (catalog: CatalogState, report: Report): CatalogState => ({
  ...catalog,
  ...getFailureProps(catalog, report),
});
