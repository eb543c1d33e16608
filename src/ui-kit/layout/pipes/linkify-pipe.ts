import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { linkifyText } from '../../elements/text/linkify-text';

/** Turns a text that people wrote into markup for `[innerHTML]`. Its addresses become links that open in a new tab. */
@Pipe({ name: 'linkify' })
export class LinkifyPipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    return text ? linkifyText(text) : '';
  }
}
