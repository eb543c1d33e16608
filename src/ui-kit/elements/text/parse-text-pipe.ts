import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { escapeHtml } from './escape-html';
import { linkifyText } from './linkify-text';

export type TextValue = string | number | null | undefined;

/**
 * Turns a text into markup that shows it as typed. On request, addresses become links and line feeds become line
 * breaks. If `markup` is set, the text is markup already.
 */
export function parseText(
  value: TextValue,
  checkLineBreaks = false,
  linkify = false,
  markup = false,
): string {
  if (!value) return '';
  const text = String(value);
  const html = linkify ? linkifyText(text) : markup ? text : escapeHtml(text);
  return checkLineBreaks ? html.replace(/[\n↵]/g, '<br/>') : html;
}

@Pipe({ name: 'parseText' })
export class ParseTextPipe implements PipeTransform {
  readonly transform = parseText;
}
