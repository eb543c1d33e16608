import { Component, computed, CUSTOM_ELEMENTS_SCHEMA, signal, ViewEncapsulation } from '@angular/core';
import 'vanilla-colorful/hex-color-picker.js';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { hexColor } from '~/core/util/hex-color';
import { isLightColor } from '~/core/util/is-light-color';
import { PopoverComponent } from '../../layout/popover/popover-component';
import { ButtonComponent } from '../button/button-component';
import { ErrorMessageComponent } from '../error-message/error-message-component';
import { FormField } from '../form-field/form-field';
import { TwoColumnRowComponent } from '../two-column-row/two-column-row-component';

/** The field for a colour, held as "#rrggbb": a swatch that opens a palette. */
@Component({
  selector: 'vesk-color-picker',
  imports: [ButtonComponent, ErrorMessageComponent, PopoverComponent, TranslatePipe, TwoColumnRowComponent],
  templateUrl: './color-picker-component.html',
  styleUrl: './color-picker-component.scss',
  encapsulation: ViewEncapsulation.None,
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
})
export class ColorPickerComponent extends FormField<string> {
  protected readonly isOpen = signal(false);
  /** The colour in the open palette. The field takes it only when the person selects it. */
  protected readonly draft = signal('');
  protected readonly draftIsColor = computed(() => hexColor(this.draft()) !== null);
  protected readonly swatch = computed(() => {
    const color = hexColor(this.innerValue());
    return color ? { background: color, color: isLightColor(color) ? 'black' : 'white' } : {};
  });

  protected readonly close = () => this.isOpen.set(false);

  protected open(): void {
    this.draft.set(this.innerValue() || '#41cab7');
    this.isOpen.set(true);
  }

  protected select(event: Event): void {
    event.preventDefault();
    if (!this.draftIsColor()) return;
    // "#abc" is short for "#aabbcc".
    this.value = this.draft().replace(/^#(.)(.)(.)$/, '#$1$1$2$2$3$3');
    this.close();
  }
}
