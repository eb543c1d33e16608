/** Serves the application with the local back end, and rebuilds it on every change. */
import { spawn } from 'node:child_process';
import { watch } from 'node:fs';
import { parseArgs } from 'node:util';
import { compilerOptions } from './build.ts';
import { main } from './main.ts';
import { mergeTranslations } from './merge-translations.ts';
import { readSettings } from './settings.ts';

await main(async () => {
  const { values } = parseArgs({
    options: { port: { type: 'string', default: process.env.PORT ?? '4200' } },
  });
  const backEndPort = String(Number(values.port) + 1);
  const options = await compilerOptions();

  const settings = readSettings();
  const env = {
    ...process.env,
    BACK_END: `http://127.0.0.1:${backEndPort}`,
    VESK_AWS_ACCESS_KEY_ID: settings.aws_access_key_id,
    VESK_AWS_SECRET_ACCESS_KEY: settings.aws_secret_access_key,
  };
  const backEnd = ['--port', backEndPort, '--samples', '--public', `http://localhost:${values.port}`];
  const run = (...command: string[]) => spawn(process.execPath, command, { stdio: 'inherit', env });
  const processes = [
    run('--watch-path=backend', 'backend/main.ts', ...backEnd),
    run('node_modules/@angular/cli/bin/ng.js', 'serve', '--port', values.port, ...options),
  ];
  const stop = () => processes.forEach((child) => child.kill());
  for (const child of processes) child.on('exit', () => (stop(), process.exit()));
  for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, stop);

  watch('src', { recursive: true }, (_, file) => {
    if (file?.endsWith('translations.json')) void main(mergeTranslations);
  });
});
