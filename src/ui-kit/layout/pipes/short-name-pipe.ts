import { Pipe, type PipeTransform } from '@angular/core';

/** "Ann Lee Smith" becomes "Ann L." */
export function shortName(name: string | null | undefined): string {
  const [first = '', second] = (name ?? '').split(' ');
  return second ? `${first} ${[...second][0]}.` : first;
}

@Pipe({ name: 'shortName' })
export class ShortNamePipe implements PipeTransform {
  transform(name: string | null | undefined): string {
    return shortName(name);
  }
}
