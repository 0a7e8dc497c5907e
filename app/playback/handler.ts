import { commandHandler, type CommandTable } from '../core/commands';
import type { Handler } from '../core/tools';
import { createEngine, type Engine, type NativeControl, type Work, type WorkTable } from './engine/engine';
import { phoneCommands } from './engine/phone';
import { podcastCommands } from './engine/podcasts';
import { previewCommands } from './engine/previews';
import { promptCommands } from './engine/prompt';
import { listenToPhone } from './engine/remote';
import { repairCommands } from './engine/repair';
import { sampleCommands } from './engine/samples';
import { skippingCommands } from './engine/skipping';
import { sleepTimerCommands } from './engine/sleepTimer';
import { startingCommands } from './engine/starting';
import { tickCommands } from './engine/tick';
import { transportCommands } from './engine/transport';

const tables: readonly WorkTable[] = [
  startingCommands,
  transportCommands,
  skippingCommands,
  tickCommands,
  sleepTimerCommands,
  promptCommands,
  podcastCommands,
  sampleCommands,
  previewCommands,
  phoneCommands,
  repairCommands,
];

const boundTo =
  (engine: Engine) =>
  (table: WorkTable): CommandTable =>
    Object.fromEntries(
      Object.entries(table).map(([type, work]) => [
        type,
        (payload: never) => (work as Work<never>)(payload, engine.getState(), engine),
      ]),
    );

/** Sound is played from here only. */
export const createPlayerMiddleware =
  (native: NativeControl | null): Handler =>
  (store, tools) => {
    const engine = createEngine(store, tools, native);
    listenToPhone(engine);
    const all = native ? [...tables, native.commands] : tables;
    return commandHandler('player', ...all.map(boundTo(engine)))(store, tools);
  };
