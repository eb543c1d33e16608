import { Component, input } from '@angular/core';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** Warns, under "Contact Info", that the person has no phone number. */
@Component({
  selector: 'app-missing-phone',
  imports: [ImageComponent, TextComponent],
  template: `
    <vesk-image class="no-margin" src="assets/svg/alert-circle-red.svg" width="14" />
    <vesk-text class="red" [helper]="text()" />
  `,
  styles: ':host { display: flex; align-items: center; gap: 4px; }',
})
export class MissingPhoneComponent {
  readonly text = input.required<string>();
}
