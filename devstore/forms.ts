/*
 * Describes the request bodies shared by several parts of the store as zod schemas, and derives
 * the matching types from them. Small schemas for ids and local times are the building blocks of
 * the larger ones, so a change to one of them affects each body that uses it.
 */
import { z } from 'zod';

/** What phones send; further fields are kept. */
export const localMinute = z.string().regex(/^\d{4}-\d\d-\d\d \d\d:\d\d$/, 'expected YYYY-MM-DD HH:mm');
/**
 * Like `localMinute`, this tests digits and separators, not whether the day exists, and it carries
 * no time zone.
 */
const localMoment = z
  .string()
  .regex(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\.\d{3}$/, 'expected YYYY-MM-DD HH:mm:ss.SSS');

export const id = z.number().int();
export const uid = z.string().min(1);
export const bookIds = z.array(id);

export const listenRecord = z.looseObject({
  Uid: uid,
  BookId: id,
  FileId: id,
  StartPosition: z.number(),
  StopPosition: z.number(),
  Start: localMoment,
  Stop: localMoment,
  Rate: z.number(),
  Plus: z.boolean(),
  Sample: z.boolean().optional(),
  TrackEnd: z.boolean().optional(),
  Corrected: z.boolean().optional(),
});
/**
 * Unlike the loose records inside it, this outer object drops fields it does not know.
 */
export const listened = z.object({
  Sync: localMinute,
  Listens: z.array(listenRecord),
  PlusSeconds: z.array(z.object({ PeriodId: id, Seconds: z.number().int() })),
});
export type Listened = z.infer<typeof listened>;

export const bookmark = z.looseObject({
  Uid: uid,
  BookId: id,
  FileId: id,
  Position: z.number(),
  Note: z.string(),
  Created: localMinute,
  Deleted: localMinute.optional(),
});
export type SentBookmark = z.infer<typeof bookmark>;

/**
 * A date may be missing or null; both pass.
 */
export const messageDates = z.object({
  Id: id,
  ReadDate: localMinute.nullish(),
  CatalogDate: localMinute.nullish(),
  BrowserDate: localMinute.nullish(),
});
export type MessageDates = z.infer<typeof messageDates>;

/**
 * The date schema is a parameter, so a caller can demand another format than the minutes used in
 * `marks`.
 */
export const mark = (date: z.ZodType<string>) => z.object({ Id: id, Set: z.boolean(), Date: date });
export const marks = z.array(mark(localMinute));
export type Mark = { Id: number; Set: boolean };
