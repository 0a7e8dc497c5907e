import type { NativeControl } from '../engine';
import { handBackCommands } from './handBack';
import { adopted, handOver, receive } from './handOver';

export const nativeControl: NativeControl = { commands: handBackCommands, handOver, receive, adopted };
