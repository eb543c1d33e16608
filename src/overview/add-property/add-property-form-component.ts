/*
 * Creates a property from a picked address and tells the parent about it. Adding runs in a fixed
 * order: check the entry, require an account, create the property, read the addresses again, emit,
 * and clear the form. A failure after the account check shows its message at the entry and keeps
 * what was typed.
 */
import {
  afterNextRender,
  booleanAttribute,
  Component,
  ElementRef,
  inject,
  input,
  output,
} from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import type { Address } from '~/models/address';
import { AddressEntry } from '~/properties/shared/address-entry/address-entry';
import { AddressEntryComponent } from '~/properties/shared/address-entry/address-entry-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';

/** A short form for a new property: an address picked from the suggestions is all it takes. */
@Component({
  selector: 'app-add-property-form',
  imports: [AddressEntryComponent, ButtonComponent, FormDirective],
  template: `
    <form class="fields" veskForm>
      <app-address-entry [entry]="entry" />
      <vesk-button
        class="primary full-width"
        text="Add Property"
        [disabled]="!entry.place()"
        [action]="add"
      />
      @if (offersImport()) {
        <vesk-button class="full-width" type="button" text="Import from Integration" [action]="import" />
      }
    </form>
  `,
})
export class AddPropertyFormComponent {
  private readonly authModal = inject(AuthModalService);
  private readonly client = inject(ClientService);
  private readonly panel = inject(RightSidePanelService);

  /**
   * The bare attribute `offersImport` counts as true.
   */
  readonly offersImport = input(false, { transform: booleanAttribute });
  readonly added = output<Address>();
  /** Emits when the person opens another page. */
  readonly left = output();

  protected readonly entry = new AddressEntry({ worldwide: true });

  constructor() {
    // Fetched here because `inject()` does not work in the later callback, which waits until the
    // input has been rendered.
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      // Takes no focus from another field or dialog.
      const place = document.activeElement?.closest('input, dialog, [role="dialog"]');
      // With the focus on the body, `place` is empty and the input is focused. A dialog around
      // this form contains it, so that works too; an input elsewhere does not, and keeps the
      // focus.
      if (!place || place.contains(element)) element.querySelector('input')?.focus();
    });
  }

  protected readonly add = async () => {
    const address = await this.entry.check();
    // The address is checked first, so nobody is asked for an account over an unusable entry. If
    // either is lacking, the entry stays filled in.
    if (!address || !(await this.authModal.requireAccount())) return;
    try {
      const property = await this.entry.create(address);
      // Reads the list in which the Overview looks for the new property.
      await this.client.getAddresses();
      this.added.emit(property);
      this.entry.reset();
    } catch (error) {
      this.entry.error.set(errorMessage(error, 'Failed to add property. Please try again.'));
    }
  };

  /**
   * Emits before navigating, so the parent hears of it while this form is still in place.
   */
  protected readonly import = async () => {
    this.left.emit();
    await this.panel.navigateTo('integration-options', { integrationOptionsBackButton: 'overview' });
  };
}
