import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import packageJson from './package.json' with { type: 'json' };
import { serviceWorker } from './tools/worker.ts';

export default defineConfig(({ mode }) => ({
  plugins: [react(), serviceWorker('phone/web/worker.ts')],
  define: { __APP_VERSION__: JSON.stringify(packageJson.version) },
  build: {
    outDir: 'dist/app', // beside those of the browser runs, which building it must not clear away
    emptyOutDir: true,
    target: 'es2023',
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
}));
