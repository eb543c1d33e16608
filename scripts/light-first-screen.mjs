/** A lint rule: what the first screen loads may reach heavy libraries only by `import()` or `@defer`. */
import { basename } from 'node:path';
import { followFromStart, importsOf, locate, read, templateOf } from './imports.mjs';

const HEAVY = ['luxon', '@angular/material-luxon-adapter'];

function withoutDeferredBlocks(template) {
  const start = template.search(/@defer\b/);
  if (start < 0) return template;
  let end = template.indexOf('{', start);
  if (end < 0) return template;
  for (let depth = 1; depth && ++end < template.length;) depth += { '{': 1, '}': -1 }[template[end]] ?? 0;
  return template.slice(0, start) + withoutDeferredBlocks(template.slice(end + 1));
}

/** The files that load together with a file, without those that its template uses only in `@defer`. */
function eagerImportsOf(file) {
  const template = read(file) + templateOf(file);
  const eager = withoutDeferredBlocks(template);
  const isDeferred = (imported) => {
    const tag = eager === template ? null : /selector: '([\w-]+)'/.exec(read(imported));
    const use = tag && new RegExp(`<${tag[1]}[\\s/>]`);
    return use?.test(template) && !use.test(eager);
  };
  return importsOf(file).filter((imported) => !isDeferred(imported));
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
      firstScreen ??= followFromStart(eagerImportsOf);
      const imported = locate(node.source.value, context.filename);
      if (node.importKind === 'type' || !firstScreen.get(context.filename)?.includes(imported)) return;
      const way = wayToHeavy(imported, firstScreen, new Set());
      if (!way) return;
      const message = `The first screen loads this file, and so ${way.join(' → ')}. See core/format/days.ts.`;
      context.report({ node, message });
    },
  }),
};
