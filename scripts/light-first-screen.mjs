/** A lint rule: nothing that the first screen loads leads to a heavy library, other than by `import()` or `@defer`. */
import { existsSync, readFileSync } from 'node:fs';
import { basename, dirname, resolve } from 'node:path';

const SOURCES = resolve(import.meta.dirname, '../src');
const HEAVY = ['luxon', '@angular/material-luxon-adapter'];

const read = (file) => (existsSync(file) ? readFileSync(file, 'utf8') : '');

/** The file that an import names; a package stays as it is. */
function locate(name, importer) {
  if (name.startsWith('~/')) return resolve(SOURCES, `${name.slice(2)}.ts`);
  return name.startsWith('.') ? resolve(dirname(importer), `${name}.ts`) : name;
}

function withoutDeferredBlocks(template) {
  const start = template.search(/@defer\b/);
  if (start < 0) return template;
  let end = template.indexOf('{', start);
  if (end < 0) return template;
  for (let depth = 1; depth && ++end < template.length;) depth += { '{': 1, '}': -1 }[template[end]] ?? 0;
  return template.slice(0, start) + withoutDeferredBlocks(template.slice(end + 1));
}

/** What is loaded along with a file. */
function importsOf(file) {
  const code = read(file);
  const template = code + read(file.replace(/\.ts$/, '.html'));
  const eager = withoutDeferredBlocks(template);
  const isDeferred = (imported) => {
    const tag = eager === template ? null : /selector: '([\w-]+)'/.exec(read(imported));
    const use = tag && new RegExp(`<${tag[1]}[\\s/>]`);
    return use?.test(template) && !use.test(eager);
  };
  return [...code.matchAll(/^(?:import (?!type )(?:[^';]* from )?|export [*{][^';]* from )'([^']+)'/gm)]
    .map(([, name]) => locate(name, file))
    .filter((imported) => !isDeferred(imported));
}

/** Each file of the first screen, with what it imports. */
function readFirstScreen() {
  const imports = new Map([[resolve(SOURCES, 'main.ts'), []]]);
  for (const file of imports.keys()) {
    imports.set(file, importsOf(file));
    for (const imported of imports.get(file)) if (!imports.has(imported)) imports.set(imported, []);
  }
  return imports;
}

function wayToHeavy(file, imports, seen) {
  if (HEAVY.includes(file)) return [file];
  if (seen.has(file)) return null;
  seen.add(file);
  for (const imported of imports.get(file)) {
    const way = wayToHeavy(imported, imports, seen);
    if (way) return [basename(file), ...way];
  }
  return null;
}

let firstScreen;

export const lightFirstScreen = {
  create: (context) => ({
    ImportDeclaration(node) {
      firstScreen ??= readFirstScreen();
      const imported = locate(node.source.value, context.filename);
      if (node.importKind === 'type' || !firstScreen.get(context.filename)?.includes(imported)) return;
      const way = wayToHeavy(imported, firstScreen, new Set());
      if (!way) return;
      const message = `The first screen loads this file, and so ${way.join(' → ')}. See core/format/days.ts.`;
      context.report({ node, message });
    },
  }),
};
