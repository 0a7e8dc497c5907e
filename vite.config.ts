import { appendFileSync, readFileSync } from 'node:fs';
import react from '@vitejs/plugin-react';
import { defineConfig, loadEnv, type Plugin } from 'vite';
import { faultIn } from './app/config/build.ts';
import packageJson from './package.json' with { type: 'json' };
import { devStore } from './tools/devStore.ts';
import { contentPolicy } from './tools/policy.ts';
import { serviceWorker } from './tools/worker.ts';

/** The icons are drawn from a package that the build itself does not see. */
const iconLicense: Plugin = {
  name: 'icon-license',
  writeBundle({ dir }) {
    const license = readFileSync('node_modules/@phosphor-icons/core/LICENSE', 'utf8');
    appendFileSync(`${dir}/licenses.md`, `\n## @phosphor-icons/core (MIT)\n\n${license}`);
  },
};

export default defineConfig(({ mode }) => {
  const fault = mode === 'production' && faultIn(loadEnv(mode, import.meta.dirname));
  if (fault) {
    console.error(fault);
    process.exit(1);
  }
  return {
    plugins: [react(), devStore, contentPolicy, iconLicense, serviceWorker('phone/web/worker.ts')],
    // an editor empties a file before it writes: without a pause, an empty one is read and kept
    server: { watch: { awaitWriteFinish: { stabilityThreshold: 20, pollInterval: 10 } } },
    define: { __APP_VERSION__: JSON.stringify(packageJson.version) },
    build: {
      outDir: 'dist/app', // beside those of the browser runs, which building it must not clear away
      emptyOutDir: true,
      target: 'es2023',
      license: { fileName: 'licenses.md' }, // of the libraries in it
      modulePreload: { polyfill: false },
      chunkSizeWarningLimit: 600, // kB; `npm run bench` tells what travels before the first picture
      rolldownOptions: {
        // the browser runs also try the phone layer and the controls on pages of their own
        input: [
          'index.html',
          ...(mode === 'e2e' ? ['phone/checks/page.html', 'app/ui/gallery/gallery.html'] : []),
        ],
      },
    },
  };
});
