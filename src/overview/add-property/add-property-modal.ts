import { Component, inject } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { Address } from '~/models/address';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { AddPropertyFormComponent } from './add-property-form-component';

/** Adds a property without leaving the page below. Closes with the new property. */
@Component({
  selector: 'app-add-property-modal',
  imports: [AddPropertyFormComponent, ImageComponent, TranslatePipe],
  template: `
    <header>
      <h2>{{ 'Add a Property' | translate }}</h2>
      <vesk-image
        class="no-margin"
        src="assets/svg/close.svg"
        label="Close"
        width="22"
        (action)="modal.dismiss()"
      />
    </header>
    <app-add-property-form offersImport (added)="modal.close($event)" (left)="modal.close()" />
  `,
  styles: `
    :host {
      display: block;
      padding: 18px 20px 20px;
    }
    header {
      display: flex;
      justify-content: space-between;
      align-items: center;
      margin-bottom: 16px;
    }
    h2 {
      font-size: 18px;
      font-weight: 650;
    }
  `,
})
export class AddPropertyModal {
  protected readonly modal = inject<ModalRef<Address>>(ModalRef);
}
