import { installOtherBrowsers, installPackages, run } from './install.mjs';

installPackages();
installOtherBrowsers();
run('npx', ['playwright', 'test', '--config', 'playwright.browsers.config.ts']);
