import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { build, type BuildEnvironmentOptions, type Plugin, type ResolvedConfig, type Rolldown } from 'vite';

const hash = (content: string | Uint8Array) => createHash('sha256').update(content).digest('base64');

/** Builds the service worker to /worker.js and tells it which files belong to this build. */
export function serviceWorker(entry: string): Plugin {
  let config: ResolvedConfig;
  const buildWorker = (files: readonly object[], where: BuildEnvironmentOptions) =>
    build({
      configFile: false,
      publicDir: false,
      logLevel: 'warn',
      define: { BUILD: JSON.stringify({ id: hash(JSON.stringify(files)), files }) },
      build: {
        ...where,
        target: config.build.target,
        rolldownOptions: { input: entry, output: { format: 'iife', entryFileNames: 'worker.js' } },
      },
    });
  return {
    name: 'service-worker',
    configResolved(resolved) {
      config = resolved;
    },
    // an app that is being written changes at each load: its worker keeps only what the listener has stored
    configureServer({ middlewares }) {
      middlewares.use('/worker.js', (_request, response, next) => {
        buildWorker([], { write: false }).then((built) => {
          const [{ code }] = (built as Rolldown.RolldownOutput).output;
          response.setHeader('content-type', 'text/javascript').end(code);
        }, next);
      });
    },
    async writeBundle({ dir = '' }, bundle) {
      const copied = config.publicDir
        ? readdirSync(config.publicDir, { recursive: true, withFileTypes: true })
            .filter((file) => file.isFile())
            .map((file) => join(file.parentPath, file.name).slice(config.publicDir.length + 1))
        : [];
      const files = [...new Set([...Object.keys(bundle), ...copied])]
        .filter((name) => !/\.(map|md)$/.test(name))
        .sort()
        .map((name) => ({
          path: name === 'index.html' ? '/' : `/${name}`,
          integrity: `sha256-${hash(readFileSync(join(dir, name)))}`,
        }));
      await buildWorker(files, { outDir: dir, emptyOutDir: false });
    },
  };
}
