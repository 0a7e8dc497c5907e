import { installPackages, run } from './install.mjs';

installPackages();
run('npx', ['vite', 'build', '--mode', 'development', '--logLevel', 'warn']);
run('npx', ['tsx', 'devstore/main.ts', '--port', process.env.PORT ?? '4600', '--app', 'dist/app']);
