import { Pipe, type PipeTransform } from '@angular/core';

/** A job state in words: "in_progress" becomes "in progress". */
@Pipe({ name: 'formatState' })
export class FormatStatePipe implements PipeTransform {
  transform(state: string | null | undefined): string | undefined {
    if (!state) return undefined;
    if (state === 'cancelled' || state === 'cancelled_once') return 'last minute cancellation';
    return state.replace('_', ' ');
  }
}
