import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { linkifyText } from '../../elements/text/linkify-text';

/** A text that people wrote as markup, for `[innerHTML]`: its addresses are links that open in a new tab. */
@Pipe({ name: 'linkify' })
export class LinkifyPipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    return text ? linkifyText(text) : '';
  }
}
