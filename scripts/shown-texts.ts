/** Finds the texts in templates and code that a person gets to see. */
import {
  Binary,
  BindingPipe,
  Conditional,
  LiteralPrimitive,
  parseTemplate,
  TmplAstElement,
  TmplAstText,
} from '@angular/compiler';
import ts from 'typescript';

/** Names that are the same in every language. */
const NAMES = new Set(['VESK', 'Google', 'Apple']);
/** A comment with this beginning exempts the statement or property below it. */
const EXEMPTION = /^\s*(\/\/|\/\*\*) Not translated\b/m;
/** Properties of records that a screen shows. */
const SHOWN = /^(label|title|header|text|body|description|placeholder|message|viewValue|name)$/i;
/** Calls whose arguments no customer reads: the code searches for them, or developers see them. */
const UNSHOWN_CALL = /^console\.|^super$|\.(includes|startsWith|endsWith|indexOf|has|split)$/;
const COMPARISON = /^[=!]==?$/;

/** Matches "Add Property", "Saved" and "{n} jobs left", but not "primary", "assets/img/home.svg" or "MMM d". */
const looksLikeText = (value: string) =>
  /^([A-Z]|\{\w+\}\S* )[^/_<]*[a-z]{2}/.test(value) && !/^[A-Z]\w*[A-Z]/.test(value);

const hasWords = (text: string) => /[a-z]/i.test(text.replace(/\{\w+\}/g, '')) && !NAMES.has(text);

export function textsOfTemplate(template: string, file: string): string[] {
  const texts: string[] = [];
  const visit = (node: unknown, translated: boolean): void => {
    if (Array.isArray(node)) return node.forEach((child) => visit(child, translated));
    if (typeof node !== 'object' || node === null) return;
    if (node instanceof Binary && COMPARISON.test(node.operation)) return;
    if (node instanceof LiteralPrimitive && typeof node.value === 'string') {
      if (translated || looksLikeText(node.value)) texts.push(node.value);
    }
    if (node instanceof TmplAstText) texts.push(node.value.trim());
    // Also takes attributes of components, which translate them.
    if (node instanceof TmplAstElement && node.name.includes('-')) {
      texts.push(...node.attributes.map((attribute) => attribute.value).filter(looksLikeText));
    }
    for (const [key, child] of Object.entries(node)) {
      if (/span|i18n|^attributes$/i.test(key)) continue;
      const isPiped = node instanceof BindingPipe && node.name === 'translate' && key === 'exp';
      const isOutcome = node instanceof Conditional ? key !== 'condition' : !/^(args|key)$/.test(key);
      visit(child, isPiped || (translated && isOutcome));
    }
  };
  visit(parseTemplate(template, file).nodes, false);
  return texts.filter(hasWords);
}

export function textsOfCode(code: string, file: string): string[] {
  const texts: string[] = [];
  const visit = (node: ts.Node): void => {
    if (isUnshown(node, code)) return;
    if (ts.isStringLiteralLike(node)) {
      const { parent, text } = node;
      const property = ts.isPropertyAssignment(parent) ? parent.name.getText() : '';
      if (property === 'template') texts.push(...textsOfTemplate(text, file));
      else if (isFirstArgument(node, /^translate$/)) texts.push(text);
      else if (looksLikeText(text) && (SHOWN.test(property) || text.includes(' '))) texts.push(text);
    }
    ts.forEachChild(node, visit);
  };
  ts.forEachChild(ts.createSourceFile(file, code, ts.ScriptTarget.Latest, true), visit);
  return texts.filter(hasWords);
}

function isUnshown(node: ts.Node, code: string): boolean {
  const { parent } = node;
  return (
    ts.isThrowStatement(node) ||
    ts.isImportDeclaration(node) ||
    ts.isLiteralTypeNode(node) ||
    (ts.isNewExpression(node) && node.expression.getText() === 'Error') ||
    (ts.isBinaryExpression(node) && COMPARISON.test(node.operatorToken.getText())) ||
    (ts.isCaseClause(parent) && parent.expression === node) ||
    (ts.isCallExpression(parent) && node !== parent.expression && isUnshownCall(parent)) ||
    isFirstArgument(node, /\.replace(All)?$/) ||
    EXEMPTION.test(code.slice(node.getFullStart(), node.getStart()))
  );
}

function isUnshownCall(call: ts.CallExpression): boolean {
  return UNSHOWN_CALL.test(call.expression.getText());
}

function isFirstArgument(node: ts.Node, callee: RegExp): boolean {
  const { parent } = node;
  return (
    ts.isCallExpression(parent) && parent.arguments[0] === node && callee.test(parent.expression.getText())
  );
}
