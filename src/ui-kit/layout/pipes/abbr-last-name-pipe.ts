import { Pipe, type PipeTransform } from '@angular/core';

/** "Ann Lee Smith" becomes "Ann S.", or "A." with `initialOnly`. */
@Pipe({ name: 'abbrLastName' })
export class AbbrLastNamePipe implements PipeTransform {
  transform(name: string | null | undefined, initialOnly = false): string {
    if (!name) return '';
    if (initialOnly) return `${[...name][0]}.`;

    const pieces = name.split(/\s+/);
    const lastInitial = pieces.length > 1 ? [...(pieces.at(-1) ?? '')][0] : undefined;
    return lastInitial ? `${pieces[0]} ${lastInitial}.` : (pieces[0] ?? '');
  }
}
