import { Component, computed, input } from '@angular/core';
import type { Address } from '~/models/address';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { nameLine, placeLine } from '../shared/property-lines';

/** Stands above `<app-access-notes>`: names the property, and says what the notes are for. */
@Component({
  selector: 'app-access-intro',
  imports: [RowComponent, TextComponent],
  template: `
    @if (heading(); as heading) {
      <vesk-row><vesk-text [header]="heading.name" [translate]="false" /></vesk-row>
      <vesk-row><vesk-text [helper]="heading.place" [translate]="false" /></vesk-row>
    }
    <vesk-text
      helper="This information is important to help your Pro get in, and never used for marketing. The more detail the better. Photos help a lot!"
    />
  `,
  host: { class: 'text-center' },
})
export class AccessIntroComponent {
  readonly property = input<Address | null>(null);

  protected readonly heading = computed(() => {
    const property = this.property();
    return property && { name: nameLine(property), place: placeLine(property) };
  });
}
