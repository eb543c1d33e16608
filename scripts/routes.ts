/** Prints how many pages of the route table are still to be built, by folder. */
import { globSync, readFileSync } from 'node:fs';
import { dirname, relative } from 'node:path';

const rows = globSync('src/**/*.routes.ts')
  .map((file) => {
    const text = readFileSync(file, 'utf8');
    const count = (helper: string) => text.match(new RegExp(`^  ${helper}\\(`, 'gm'))?.length ?? 0;
    const missing = count('placeholder');
    return { folder: relative('src', dirname(file)), missing, all: missing + count('page') };
  })
  .sort((a, b) => b.missing - a.missing || a.folder.localeCompare(b.folder));

for (const { folder, missing, all } of rows) {
  console.log(`${String(missing).padStart(4)} of ${String(all).padStart(3)}  ${folder}`);
}
const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0);
console.log(
  `${sum(rows.map((row) => row.missing))} of ${sum(rows.map((row) => row.all))} pages are still to be built.`,
);
