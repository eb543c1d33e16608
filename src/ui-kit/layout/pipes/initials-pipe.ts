import { Pipe, type PipeTransform } from '@angular/core';

/** Two capital letters for a name: "mary ann smith" gives MS, "Mary" gives MA. */
@Pipe({ name: 'initials' })
export class InitialsPipe implements PipeTransform {
  transform(name: string | null | undefined, fallback = 'BA'): string {
    const pieces = (name ?? '').split(' ').filter(Boolean);
    const first = [...(pieces[0] ?? '')];
    const letters = pieces.length > 1 ? [first[0], [...(pieces.at(-1) ?? '')][0]] : first.slice(0, 2);
    return letters.length === 2 ? letters.join('').toUpperCase() : fallback;
  }
}
