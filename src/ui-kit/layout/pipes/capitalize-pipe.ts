import { Pipe, type PipeTransform } from '@angular/core';

/** The text with its first character in upper case. Other values stay as they are. */
@Pipe({ name: 'capitalize' })
export class CapitalizePipe implements PipeTransform {
  transform<T>(value: T): T | string {
    return typeof value === 'string' ? value.charAt(0).toUpperCase() + value.slice(1) : value;
  }
}
