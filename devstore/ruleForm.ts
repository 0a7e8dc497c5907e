import { z } from 'zod';

export interface LogEntry {
  n: number;
  at: string;
  method: string;
  path: string;
  query: string;
  headers: Record<string, string>;
  login: 'none' | 'valid' | 'refused';
  body: unknown;
  status: number | null; // null: no answer yet, or none at all
  ms: number | null;
  problem?: string; // why the store refused
  rule?: number;
}

export const ruleForm = z.strictObject({
  match: z.strictObject({
    method: z.string().optional(),
    path: z.string(), // exact, or a beginning followed by "*"
    query: z.string().optional(), // contained text, like body
    body: z.string().optional(),
  }),
  skip: z.number().int().min(0).default(0),
  times: z.number().int().min(0).default(1), // 0: until removed
  delayMs: z.number().min(0).optional(),
  hold: z.literal(true).optional(),
  apply: z.boolean().default(true), // false: the store never saw the request
  drop: z.literal(true).optional(),
  cutAfter: z.number().int().min(0).optional(),
  bytesPerSecond: z.number().positive().optional(), // of the reply's content
  status: z.number().int().min(200).max(599).optional(),
  body: z.unknown().optional(),
  merge: z.record(z.string(), z.unknown()).optional(), // laid over the reply, records inside it too; null removes
  headers: z.record(z.string(), z.string().nullable()).optional(),
});
export type Rule = z.infer<typeof ruleForm>;
export interface RuleEntry {
  id: number;
  rule: Rule;
  matched: number;
  release(): void;
  released: Promise<void>;
}
