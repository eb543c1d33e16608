/** Lists the texts of the application, by file, that no `translations.json` has in every language. */
import { globSync, readFileSync } from 'node:fs';
import { BindingPipe, LiteralPrimitive, parseTemplate, TmplAstElement, TmplAstText } from '@angular/compiler';
import ts from 'typescript';
import { main } from './main.ts';
import { LANGUAGES, readTranslations } from './merge-translations.ts';

/** "Add Property" and "Saved", not "primary", "assets/img/home.svg" or "MMM d". */
const looksLikeText = (value: string) => /^[A-Z][^/_<]*[a-z]{2}/.test(value) && !/^[A-Z]\w*[A-Z]/.test(value);

/** Properties of records that end up on a screen. */
const SHOWN = /^(label|title|header|text|body|description|placeholder|message|viewValue|name)$/i;

function textsOfTemplate(template: string, file: string): string[] {
  const texts: string[] = [];
  const visit = (node: unknown, translated: boolean): void => {
    if (Array.isArray(node)) return node.forEach((child) => visit(child, translated));
    if (typeof node !== 'object' || node === null) return;
    if (node instanceof LiteralPrimitive && typeof node.value === 'string') {
      if (translated || looksLikeText(node.value)) texts.push(node.value);
    }
    if (node instanceof TmplAstText) texts.push(node.value.trim());
    // The elements of the kit translate the texts that they are given.
    if (node instanceof TmplAstElement && node.name.startsWith('vesk-')) {
      texts.push(...node.attributes.map((attribute) => attribute.value).filter(looksLikeText));
    }
    const isTranslation = node instanceof BindingPipe && node.name === 'translate';
    for (const [key, child] of Object.entries(node)) {
      if (!/span|i18n|^attributes$/i.test(key)) visit(child, translated || isTranslation);
    }
  };
  visit(parseTemplate(template, file).nodes, false);
  return texts.filter((text) => /[a-z]/i.test(text));
}

function textsOfCode(code: string, file: string): string[] {
  const texts: string[] = [];
  const visit = (node: ts.Node): void => {
    if (ts.isThrowStatement(node) || ts.isImportDeclaration(node)) return;
    if (ts.isCallExpression(node) && /^console\./.test(node.expression.getText())) return;
    if (ts.isStringLiteralLike(node)) {
      const { parent, text } = node;
      const property = ts.isPropertyAssignment(parent) ? parent.name.getText() : '';
      if (property === 'template') texts.push(...textsOfTemplate(text, file));
      else if (looksLikeText(text) && (SHOWN.test(property) || text.includes(' '))) texts.push(text);
    }
    ts.forEachChild(node, visit);
  };
  visit(ts.createSourceFile(file, code, ts.ScriptTarget.Latest, true));
  return texts;
}

await main(() => {
  const known = readTranslations();
  const isMissing = (text: string) => LANGUAGES.some((language) => !known.get(text)?.[language]);
  let count = 0;
  for (const file of globSync('src/**/*.{html,ts}', {
    // Pages for developers stay English, and so do the names and letters of an example.
    exclude: [
      '**/*.{spec,routes}.ts',
      'src/index.html',
      'src/app/{component-showcase,components-demo,device-self-test}/**',
      'src/onboarding/demo-data/**',
    ],
  }).sort()) {
    const read = file.endsWith('.html') ? textsOfTemplate : textsOfCode;
    const missing = new Set(read(readFileSync(file, 'utf8'), file).filter(isMissing));
    if (missing.size) console.log(`\n${file}\n  ${[...missing].join('\n  ')}`);
    count += missing.size;
  }
  console.log(count ? `\n${count} texts lack a translation.` : 'Every text has its translations.');
});
