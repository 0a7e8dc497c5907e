import { expect, test } from 'vitest';
import type { Bridge } from './bridge';
import { dim, getLock } from './powerManagement';
import { logFromJS, startVolumeFadeOut } from './remoteControls';
import { registerRootFolders } from './rootFolder';

test.each<[string, (bridge: Bridge) => void, unknown[]]>([
  ['a fade-out without options', (bridge) => startVolumeFadeOut(bridge, undefined, null, null), [5]],
  [
    'a fade-out of no number',
    (bridge) => startVolumeFadeOut(bridge, { fadeOutSeconds: '9' }, null, null),
    [5],
  ],
  ['a fade-out of 0 s', (bridge) => startVolumeFadeOut(bridge, { fadeOutSeconds: 0 }, null, null), [0]],
  ['a power lock', (bridge) => getLock(bridge, undefined, null, null), [false]],
  ['a dimmed screen', (bridge) => dim(bridge, null, null), [true]],
  ['the roots after a pause', (bridge) => registerRootFolders(bridge, null, null), [true]],
  ['a line for the log', (bridge) => logFromJS(bridge, 'played'), ['played']],
])('%s reaches the phone in one call', (_what, call, args) => {
  const calls: unknown[] = [];
  call({ exec: (_success, _error, _service, _action, sent) => void calls.push(sent) });
  expect(calls).toEqual([args]);
});

test('the log takes texts only', () => {
  const calls: unknown[] = [];
  logFromJS({ exec: () => void calls.push('sent') }, { secret: 'geheim' } as never);
  expect(calls).toEqual([]);
});
