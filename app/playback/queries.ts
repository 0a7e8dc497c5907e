import type { Chance } from '../../phone';
import { uniqueId } from '../core/identifiers';
import { toldList } from '../core/lists';
import { formatDateWithMilliseconds } from '../words/dates';
import type { ListenRecord, SentListenRecord } from './types';

/** The closed records as the store is told them; a position of 0 is a position. */
export const getListensDataForSync = (listensData: readonly ListenRecord[]): SentListenRecord[] =>
  listensData
    .map((record) => ({
      ...record,
      Start: formatDateWithMilliseconds(record.Start),
      Stop: formatDateWithMilliseconds(record.Stop),
    }))
    .filter(
      ({ Start, Stop, StartPosition, StopPosition }) =>
        Start && Stop && typeof StartPosition === 'number' && typeof StopPosition === 'number',
    );

/** Loaded records, each with an identifier: without one the store could never confirm it. */
export const withUids = (records: readonly ListenRecord[], chance: Chance): ListenRecord[] =>
  (toldList(records) ?? []).map((record) =>
    typeof record.Uid === 'string' && record.Uid ? record : { ...record, Uid: uniqueId(chance) },
  );
