import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from '@playwright/test';
import { main } from './main.ts';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome.exe'];

/** The browser of the tests: the one in CHROMIUM_PATH, one on the PATH, or the one that Playwright downloaded. */
export function findBrowser(): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return [
    process.env.CHROMIUM_PATH,
    ...NAMES.flatMap((name) => folders.map((folder) => join(folder, name))),
    chromium.executablePath(),
  ].find((path) => path && existsSync(path));
}

function installBrowser(): void {
  console.log('Installing a browser for the tests …');
  const run = (command: string, ...options: string[]) => {
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
    return spawnSync(command, options, { stdio: 'ignore', env }).status === 0;
  };
  if (process.getuid?.() === 0 && run('apt-get', 'update')) {
    run('apt-get', 'install', '--yes', '--no-install-recommends', 'chromium');
  }
  if (!findBrowser()) run(process.execPath, 'node_modules/@playwright/test/cli.js', 'install', 'chromium');
  if (!findBrowser()) throw new Error('Please install Chromium, or name one in the variable CHROMIUM_PATH.');
}

if (import.meta.main && !findBrowser()) await main(installBrowser);
