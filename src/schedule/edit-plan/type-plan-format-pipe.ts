import { Pipe, type PipeTransform } from '@angular/core';

const LABELS = new Map([
  ['vesk', '1 Hour Cleaning'],
  ['plus', '2.5 Hour Cleaning'],
  ['turnover_vesk', '1 Hour Cleaning (2 Pros)'],
  ['turnover_plus', '2.5 Hour Cleaning (2 Pros)'],
  ['sturdy', '4 Hour Cleaning (2 Pros)'],
  ['half_sturdy', '4 Hour Cleaning'],
  ['vesk_xl', '4 Hour Cleaning'],
]);

/** The name of a plan type's cleaning, in English; empty for an unknown type. */
@Pipe({ name: 'typePlanFormat' })
export class TypePlanFormatPipe implements PipeTransform {
  transform(key: string | null | undefined): string | null | undefined {
    return key ? LABELS.get(key) : key;
  }
}
