import { spawnSync, type SpawnSyncReturns } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { chromium } from '@playwright/test';
import { main } from './main.ts';

const APT_WAIT_S = 600;
/** Chromium without its own windows and bars, which cost a third of every test's work. */
const LEAN_BROWSER = 'chromium-headless-shell';
const NAMES = [
  LEAN_BROWSER,
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome.exe',
];

/** The tests' browser: the one in CHROMIUM_PATH, or one on the PATH, or the one that Playwright has downloaded. */
export function findBrowser(): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return [
    process.env.CHROMIUM_PATH,
    ...NAMES.flatMap((name) => folders.map((folder) => join(folder, name))),
    chromium.executablePath(),
  ].find((path) => path && existsSync(path));
}

const isLockedOut = ({ status, stderr }: SpawnSyncReturns<string>) =>
  status !== 0 && /Could not get lock/.test(stderr ?? '');

async function installBrowser(): Promise<void> {
  console.log('Installing a browser for the tests …');
  const run = (command: string, ...options: string[]) => {
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive', LC_ALL: 'C' };
    return spawnSync(command, options, { stdio: ['ignore', 'ignore', 'pipe'], encoding: 'utf8', env });
  };
  if (process.getuid?.() === 0) {
    // Another run of apt may hold its locks. `install` can wait for them, but `update` can only be tried again.
    const deadline = Date.now() + APT_WAIT_S * 1000;
    while (isLockedOut(run('apt-get', 'update')) && Date.now() < deadline) await setTimeout(3000);
    const patience = `-oDPkg::Lock::Timeout=${APT_WAIT_S}`;
    const install = () =>
      run('apt-get', patience, 'install', '--yes', '--no-install-recommends', LEAN_BROWSER);
    while (!findBrowser() && isLockedOut(install()) && Date.now() < deadline) await setTimeout(3000);
  }
  if (!findBrowser()) run(process.execPath, 'node_modules/@playwright/test/cli.js', 'install', 'chromium');
  if (!findBrowser()) throw new Error('Please install Chromium, or name one in the variable CHROMIUM_PATH.');
}

if (import.meta.main && !findBrowser()) await main(installBrowser);
