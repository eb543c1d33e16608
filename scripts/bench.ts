/** Measures what must stay quick. Takes names of files in `e2e/bench/`, to measure only these. */
import { spawnSync } from 'node:child_process';
import { build } from './build.ts';
import { check, PLAYWRIGHT } from './checks.ts';
import { main } from './main.ts';

await main(async () => {
  await build();
  if (!(await check('browser', 'scripts/browser.ts'))) throw new Error('There is no browser.');
  // Makes plain names exact: Playwright would also look for them in the path of the project's folder.
  const chosen = process.argv
    .slice(2)
    .map((word) => (/^\w[\w-]*$/.test(word) ? `bench/${word}.bench` : word));
  const command = [PLAYWRIGHT, 'test', '--config=e2e/bench', ...chosen];
  process.exitCode = spawnSync(process.execPath, command, { stdio: 'inherit' }).status ?? 1;
});
