import { Component, inject } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams } from '~/core/navigation/page-params';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { FloorplanViewerComponent } from './floorplan-viewer-component';

/** Shows a model where there is no AR Quick Look. Parameter: `url`. */
@Component({
  selector: 'app-model-modal',
  imports: [FloorplanViewerComponent, SmallButtonComponent],
  template: `
    <vesk-floorplan-viewer viewOnly [usdzUrl]="url" />
    <vesk-small-button image="assets/svg/close.svg" text="Close" iconOnly (buttonClick)="modal.close()" />
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      height: min(560px, 70vh);
    }
    vesk-small-button {
      position: absolute;
      top: 12px;
      right: 12px;
    }
  `,
})
export class ModelModal {
  protected readonly modal = inject(ModalRef);
  protected readonly url = inject(PageParams).get<string>('url') ?? null;
}
