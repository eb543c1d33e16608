/** The parts of `npm test` and `npm run check`: single checks, and the count of those that passed. */
import { spawn } from 'node:child_process';
import { stripVTControlCharacters } from 'node:util';

export const NG = 'node_modules/@angular/cli/bin/ng.js';
export const TSC = 'node_modules/typescript/bin/tsc';
export const PLAYWRIGHT = 'node_modules/@playwright/test/cli.js';
export const ESLINT = ['node_modules/eslint/bin/eslint.js', '--cache', '--cache-location=.cache/eslint'];
export const PRETTIER = [
  'node_modules/prettier/bin/prettier.cjs',
  '--cache',
  '--cache-location=.cache/prettier',
];

let passed = 0;
let failed = 0;

/** Runs a check. If it fails, prints its output without the tests that passed. */
export async function check(name: string, ...command: string[]): Promise<boolean> {
  const start = Date.now();
  const child = spawn(process.execPath, command, { stdio: ['ignore', 'pipe', 'pipe'] });
  let output = '';
  for (const stream of [child.stdout, child.stderr]) stream.on('data', (text) => (output += text));
  const succeeded = await new Promise<boolean>((resolve) => child.on('close', (code) => resolve(code === 0)));

  output = stripVTControlCharacters(output);
  const tests = countTests(output);
  passed += succeeded ? Math.max(tests.passed, 1) : tests.passed;
  failed += succeeded ? 0 : Math.max(tests.failed, 1);
  const count =
    tests.passed + tests.failed ? `, ${tests.passed} of ${tests.passed + tests.failed} tests` : '';
  console.log(`${succeeded ? '✔' : '✘'} ${name} (${((Date.now() - start) / 1000).toFixed(0)} s${count})`);
  // Shows lines with an arrow even if all is well.
  const shown = succeeded ? output.match(/^➜.*$/gm)?.join('\n') : output.replace(/^ *[✔✓] .*\n/gm, '');
  if (shown) console.log(shown.replace(/^/gm, '    '));
  return succeeded;
}

/**
 * Reads the closing lines of Vitest ("Tests  1 failed | 2 passed"), Playwright ("2 passed") and Node ("ℹ pass 2").
 * Playwright calls a test flaky if it has passed at the second try.
 */
function countTests(output: string): { passed: number; failed: number } {
  const lines =
    output.match(/^(\s+Tests .*|\s+\d+ (passed|failed|flaky)\b.*|ℹ (pass|fail) \d+)$/gm)?.join('\n') ?? '';
  const sum = (pattern: RegExp) =>
    [...lines.matchAll(pattern)].reduce((total, found) => total + Number(found[1]), 0);
  return {
    passed: sum(/(\d+) (?:passed|flaky)/g) + sum(/pass (\d+)/g),
    failed: sum(/(\d+) failed/g) + sum(/fail (\d+)/g),
  };
}

export function sumUp(): void {
  console.log(`${passed} passed, ${failed} failed`);
  if (failed) process.exitCode = 1;
}
