import { installBrowser, installPackages, run } from './install.mjs';

installPackages();
installBrowser();
run('npx', ['tsc', '--noEmit']);
run('npx', ['oxlint', '--deny-warnings']);
run('npx', ['prettier', '--check', '--log-level', 'warn', '.']);
run('npx', ['vitest', 'run']);
run('npx', ['playwright', 'test']);
