import { InjectionToken } from '@angular/core';

/** The template of a file of examples, from which each example shows its own lines. */
export const EXAMPLE_SOURCE = new InjectionToken<string>('EXAMPLE_SOURCE');

/** The markup of one example as a developer would write it. */
export function exampleCode(source: string, heading: string): string {
  const start = source.indexOf('>', source.indexOf(`heading="${heading}"`)) + 1;
  const lines = source
    .slice(start, source.indexOf('</app-example>', start))
    .replace(/^\n|\s+$/g, '')
    .split('\n');
  const indent = Math.min(...lines.filter((line) => line.trim()).map((line) => line.search(/\S/)));
  return lines.map((line) => line.slice(indent)).join('\n');
}
