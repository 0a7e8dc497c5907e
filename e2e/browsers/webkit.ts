/*
 * Opens a WebKitGTK window on a virtual screen and drives it over the WebDriver protocol. The
 * order of the start is fixed: the screen names its display, the driver is started on that display
 * and a free port, and a session is opened once the driver answers. From then on the methods of
 * the tab are requests to that session, all sent through `ask`.
 */
import { createServer, type AddressInfo } from 'node:net';
import { fileURLToPath } from 'node:url';
import { answered, startProgram } from './processes';
import type { OpenTab } from './tab';

async function freePort(): Promise<number> {
  const server = createServer();
  // Port 0 lets the system pick a free one. The server is closed again before the number is
  // returned, as the driver has to listen there itself.
  await new Promise<void>((resolve) => server.listen(0, resolve));
  const { port } = server.address() as AddressInfo;
  await new Promise((resolve) => server.close(resolve));
  return port;
}

export const openWebKit: OpenTab = async (home) => {
  // Xvfb picks a free display and writes its number to descriptor 3, which is the fourth entry of
  // the stdio list and is read below as `output[3]`.
  const screen = startProgram(home, ['Xvfb', '-displayfd', '3', '-screen', '0', '800x900x24'], {}, [
    'ignore',
    'ignore',
    'ignore',
    'pipe',
  ]);
  const display = await new Promise((resolve) => screen.output[3]!.once('data', resolve));
  const port = await freePort();
  const driver = startProgram(home, ['dbus-run-session', '--', 'WebKitWebDriver', `--port=${port}`], {
    DISPLAY: `:${String(display).trim()}`,
    GST_AUDIO_SINK: 'fakesink',
  });

  async function ask(method: string, path: string, body?: unknown) {
    // Without a body `JSON.stringify` gives `undefined`, which becomes `null`: fetch refuses a GET
    // that has a body.
    const answer = await fetch(`http://127.0.0.1:${port}/${path}`, {
      method,
      body: JSON.stringify(body) ?? null,
    });
    const { value } = (await answer.json()) as { value: never };
    if (!answer.ok) throw new Error(JSON.stringify(value));
    return value;
  }

  // The driver needs a moment before it listens; until then the request fails and is tried again.
  await answered(() => ask('GET', 'status'));
  const window = { binary: fileURLToPath(new URL('window.py', import.meta.url)), args: [] };
  const { sessionId } = await ask('POST', 'session', {
    capabilities: { alwaysMatch: { 'webkitgtk:browserOptions': window } },
  });
  const session = `session/${sessionId}`;
  await ask('POST', `${session}/timeouts`, { script: 120_000 });
  return {
    goto: (address) => ask('POST', `${session}/url`, { url: address }),
    async evaluate(run: unknown, arg?: unknown) {
      // WebDriver appends its own callback to the arguments, hence `done`. A function travels as
      // its source text, so it can use nothing from around it but `arg`. An error comes back as a
      // string under `failure` and is thrown again on this side.
      const script = `const [arg, done] = arguments;
        Promise.resolve(${typeof run === 'string' ? run : `(${run})(arg)`}).then(
          (result) => done({ result }), (error) => done({ failure: String(error) }))`;
      const { result, failure } = await ask('POST', `${session}/execute/async`, {
        script,
        args: [arg ?? null],
      });
      if (failure) throw new Error(failure);
      return result;
    },
    async tap(x, y) {
      const at = { type: 'pointerMove', duration: 0, x: Math.round(x), y: Math.round(y) };
      const actions = [at, { type: 'pointerDown', button: 0 }, { type: 'pointerUp', button: 0 }];
      await ask('POST', `${session}/actions`, { actions: [{ type: 'pointer', id: 'finger', actions }] });
    },
    pressBack: () => ask('POST', `${session}/back`, {}),
    async close() {
      // The session is ended while the driver can still answer; the screen goes last, as the
      // window is drawn on it.
      await ask('DELETE', session);
      driver.stop();
      screen.stop();
    },
  };
};
