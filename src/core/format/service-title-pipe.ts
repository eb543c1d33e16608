import { Pipe, type PipeTransform } from '@angular/core';
import { translate } from '../translation/translation-service';

/**
 * The name of a service or a category as a heading. Translations are listed by the back end's spelling ("1 hour
 * cleaning") or by title case ("Pool Cleaning"). A translation keeps its own capitals, and so does "HVAC".
 */
export function serviceTitle(name: string): string {
  const translated = translate(name);
  return translated === name
    ? translate(name.replace(/(^|[\s(])\S/g, (start) => start.toUpperCase()))
    : translated;
}

/** `serviceTitle` for templates. */
@Pipe({ name: 'serviceTitle', pure: false })
export class ServiceTitlePipe implements PipeTransform {
  transform(name: string | null | undefined): string {
    return serviceTitle(name ?? '');
  }
}
