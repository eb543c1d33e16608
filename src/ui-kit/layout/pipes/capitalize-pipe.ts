import { Pipe, type PipeTransform } from '@angular/core';

/** The text with its first character in upper case; what is no text stays as it is. */
@Pipe({ name: 'capitalize' })
export class CapitalizePipe implements PipeTransform {
  transform<T>(value: T): T | string {
    return typeof value === 'string' ? value.charAt(0).toUpperCase() + value.slice(1) : value;
  }
}
