/** Measures what must stay quick. Takes names of files in `e2e/bench/`, to measure these only. */
import { spawnSync } from 'node:child_process';
import { build } from './build.ts';
import { check, PLAYWRIGHT } from './checks.ts';
import { main } from './main.ts';

await main(async () => {
  await build();
  if (!(await check('browser', 'scripts/browser.ts'))) throw new Error('There is no browser.');
  const command = [PLAYWRIGHT, 'test', '--config=e2e/bench', ...process.argv.slice(2)];
  process.exitCode = spawnSync(process.execPath, command, { stdio: 'inherit' }).status ?? 1;
});
