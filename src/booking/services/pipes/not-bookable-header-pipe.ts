import { Pipe, type PipeTransform } from '@angular/core';
import { notBookableHeader } from '../not-bookable';

/** The header of the notice about a pro who can't be booked. */
@Pipe({ name: 'notBookableHeader' })
export class NotBookableHeaderPipe implements PipeTransform {
  transform(text: string | null | undefined, minimumRate?: number | null): string {
    return notBookableHeader(text, minimumRate);
  }
}
