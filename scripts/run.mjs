/**
 * Runs `scripts/NAME.ts` on the project's own Node, after installing what is missing: `node scripts/run.mjs NAME`.
 * This file is the only one that has to work on an older Node and without any package.
 */
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, lstatSync, readFileSync } from 'node:fs';

const windows = process.platform === 'win32';
const ownNode = `node_modules/node/bin/node${windows ? '.exe' : ''}`;

/** Whether the installed packages, as npm has noted them down, are those of the lock file. */
function isInstalled() {
  if (!existsSync(ownNode) || !existsSync('node_modules/.package-lock.json')) return false;
  const packages = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;
  const installed = packages('node_modules/.package-lock.json');
  return Object.entries(packages('package-lock.json')).every(([path, { version, optional }]) => {
    const found = installed[path]?.version;
    return path === '' || found === version || (optional && !found);
  });
}

function install() {
  if (lstatSync('node_modules', { throwIfNoEntry: false })?.isSymbolicLink()) {
    console.error('The packages in the linked node_modules are not those of package-lock.json.');
    return;
  }
  console.log('Installing packages …');
  // Hides warnings that a package wants a newer Node than the installing one: it runs on the project's own.
  const options = ['ci', '--loglevel=error', '--no-audit', '--no-fund'];
  const { status } = spawnSync('npm', options, { stdio: ['ignore', 'ignore', 'inherit'], shell: windows });
  if (status !== 0 || !existsSync(ownNode)) {
    console.error('The packages could not be installed.');
    process.exit(1);
  }
}

if (!isInstalled()) install();

const [name, ...options] = process.argv.slice(2);
const script = spawn(ownNode, [`scripts/${name}.ts`, ...options], { stdio: 'inherit' });
// Passes these signals on. The script then ends in its own time.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => script.kill(signal));
// If npm's shell is ended, it passes no signal on. So the script also ends when this process gets another parent.
const shell = process.ppid;
setInterval(() => process.ppid === shell || script.kill(), 500).unref();
script.on('exit', (code, signal) => process.exit(code ?? (signal ? 1 : 0)));
