import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { type TextValues, translate } from './translation-service';

/**
 * Shows an English text in the display language: `{{ 'Hello, {name}' | translate: { name: name() } }}`. The pipe is not
 * pure, to follow a change of the language.
 */
@Pipe({ name: 'translate', pure: false })
export class TranslatePipe implements PipeTransform {
  transform<T extends string | null | undefined>(text: T, values?: TextValues): T | string {
    return text ? translate(text, values) : text;
  }
}
