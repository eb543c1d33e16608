import { Component, computed, input, output } from '@angular/core';
import type { SelectItem } from '~/models/select-item';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { AutoCompleteComponent } from '~/ui-kit/elements/auto-complete/auto-complete-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TwoColumnRowComponent } from '~/ui-kit/elements/two-column-row/two-column-row-component';
import { countryOptions } from '../../countries';
import type { AddressEntry } from './address-entry';

/** The fields and messages of an `AddressEntry`, one below the other. */
@Component({
  selector: 'app-address-entry',
  imports: [
    AlertComponent,
    AutoCompleteComponent,
    ErrorMessageComponent,
    ImageComponent,
    InputComponent,
    RadioButtonComponent,
    SelectComponent,
    TwoColumnRowComponent,
  ],
  templateUrl: './address-entry-component.html',
  styles: `
    .location {
      display: flex;
      gap: 6px;
      align-items: center;
      margin: 0;
      color: var(--vesk-accent);
    }
    vesk-two-column-row:has(> :only-child) {
      grid-template-columns: 1fr;
    }
  `,
  host: { class: 'fields' },
})
export class AddressEntryComponent {
  readonly entry = input.required<AddressEntry>();
  /** Emits when the person picks one of the addresses that a press of the button brought up. */
  readonly confirmed = output();

  protected readonly countries = computed(countryOptions);
  protected readonly toConfirm = computed(() =>
    this.entry()
      .toConfirm()
      .map((suggestion) => ({ value: suggestion, viewValue: suggestion.display })),
  );
  protected readonly location = computed(() => {
    const { city, state, countryName } = this.entry().place() ?? {};
    return [city, state, countryName].filter(Boolean).join(', ');
  });

  protected confirm({ value }: SelectItem<unknown>): void {
    const suggestion = this.entry()
      .toConfirm()
      .find((offered) => offered === value);
    if (!suggestion) return;
    this.entry().choose(suggestion);
    this.confirmed.emit();
  }
}
