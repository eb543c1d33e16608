import { Pipe, type PipeTransform } from '@angular/core';
import { buildRequestTimeRangeList } from '../../shared/request-texts';
import type { RequestTimeBlock } from '../booking-payloads';

/** The times of a pro request, with a line of markup for each day. */
@Pipe({ name: 'requestTimeRangeList' })
export class RequestTimeRangeListPipe implements PipeTransform {
  transform(blocks: readonly RequestTimeBlock[]): string[] {
    return buildRequestTimeRangeList(blocks);
  }
}
