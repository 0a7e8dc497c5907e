import { installPackages, run } from './install.mjs';

installPackages();
// an address of its own, and always the same: the browser keeps built pages and the listener's login for each
run('npx', ['vite', '--port', process.env.PORT ?? '4610', '--strictPort']);
