import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { translate } from './translation-service';

/** Shows an English text in the display language. Not pure, so that it follows a change of the language. */
@Pipe({ name: 'translate', pure: false })
export class TranslatePipe implements PipeTransform {
  transform<T extends string | null | undefined>(text: T): T | string {
    return text ? translate(text) : text;
  }
}
