import { Component, inject, input } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';

/** The title of a small dialog and its close button, above the content. */
@Component({
  selector: 'app-dialog-frame',
  imports: [DividerComponent, ImageComponent, TranslatePipe],
  template: `
    <header>
      <h2>{{ title() | translate }}</h2>
      <vesk-image
        class="no-margin"
        src="assets/svg/close.svg"
        label="Close"
        width="22"
        (action)="modal.dismiss()"
      />
    </header>
    <vesk-divider />
    <ng-content />
  `,
  styles: `
    :host {
      display: grid;
      gap: 16px;
      padding: 18px 20px 20px;
    }
    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
    }
    h2 {
      font-size: 18px;
      font-weight: 650;
    }
  `,
  // Removes the attribute `title`, which would also be the browser's tooltip.
  host: { '[attr.title]': 'null' },
})
export class DialogFrameComponent {
  protected readonly modal = inject(ModalRef);

  readonly title = input.required<string>();
}
