import { spawn, type StdioOptions } from 'node:child_process';

/** Starts a program with a home of its own; `stop` ends it and all that it has started. */
export function startProgram(
  home: string,
  [program = '', ...args]: readonly string[],
  env: Readonly<Record<string, string>> = {},
  stdio: StdioOptions = 'ignore',
) {
  const started = spawn(program, args, {
    detached: true,
    stdio,
    env: { ...process.env, HOME: home, XDG_RUNTIME_DIR: home, ...env },
  });
  return {
    output: started.stdio,
    stop() {
      try {
        process.kill(-started.pid!, 'SIGKILL');
      } catch {
        // it has ended by itself
      }
    },
  };
}

/** Asks until there is an answer. */
export async function answered<T>(ask: () => Promise<T>): Promise<T> {
  for (let tries = 0; ; tries += 1)
    try {
      return await ask();
    } catch (error) {
      if (tries === 300) throw error;
      await new Promise((resolve) => setTimeout(resolve, 100));
    }
}
