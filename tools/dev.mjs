import { installPackages, run } from './install.mjs';

installPackages();
// an address of its own: under that of `npm start` the browser has kept the built pages
run('npx', ['vite', '--port', process.env.PORT ?? '4610']);
