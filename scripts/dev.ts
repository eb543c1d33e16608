/** Serves the application from its sources, rebuilt on every change, beside the local back end. */
import { spawn } from 'node:child_process';
import { watch } from 'node:fs';
import { parseArgs } from 'node:util';
import { compilerOptions } from './build.ts';
import { mergeTranslations } from './merge-translations.ts';

const { values } = parseArgs({ options: { port: { type: 'string', default: process.env.PORT ?? '4200' } } });
const backEndPort = String(Number(values.port) + 1);

const run = (...command: string[]) =>
  spawn(process.execPath, command, {
    stdio: 'inherit',
    env: { ...process.env, BACK_END: `http://127.0.0.1:${backEndPort}` },
  });

const processes = [
  run('--watch-path=backend', 'backend/main.ts', '--port', backEndPort, '--samples'),
  run('node_modules/@angular/cli/bin/ng.js', 'serve', '--port', values.port, ...compilerOptions()),
];
for (const child of processes) child.on('exit', () => processes.forEach((other) => other.kill()));

watch('src', { recursive: true }, (_, file) => {
  if (!file?.endsWith('translations.json')) return;
  try {
    mergeTranslations();
  } catch (error) {
    console.error((error as Error).message);
  }
});
