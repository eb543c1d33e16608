import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { linkifyText } from './linkify-text';

export type TextValue = string | number | null | undefined;

/** A text as markup: addresses as links, line feeds as line breaks, where asked for. */
export function parseText(value: TextValue, checkLineBreaks = false, linkify = false): string {
  if (!value) return '';
  let text = String(value);
  if (linkify) text = linkifyText(text);
  if (checkLineBreaks) text = text.replace(/[\n↵]/g, '<br/>');
  return text;
}

@Pipe({ name: 'parseText' })
export class ParseTextPipe implements PipeTransform {
  readonly transform = parseText;
}
