import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { PillButtonComponent } from '~/ui-kit/layout/pill-button/pill-button-component';
import type { NewPhotos } from '../editing/new-photos';

/** Photos that wait to be saved, each with its caption. Projected content stands beside the button that picks more. */
@Component({
  selector: 'app-new-photos',
  imports: [InputComponent, PillButtonComponent, TranslatePipe],
  template: `
    @for (photo of photos().list.photos(); track photo) {
      <figure>
        <img alt="" [src]="photo.url" />
        <vesk-input placeholder="Add caption (optional)" [form]="photo.caption" />
        <button
          type="button"
          class="action-body-inline"
          [disabled]="photos().isUploading()"
          (click)="photos().list.remove(photo)"
        >
          {{ 'Remove' | translate }}
        </button>
      </figure>
    }
    <div class="actions">
      <vesk-pill-button
        text="+ Add More Photos"
        image="assets/svg/camera-outline.svg"
        (buttonClick)="more.emit()"
      />
      <ng-content />
    </div>
  `,
  styleUrl: './new-photos-component.scss',
})
export class NewPhotosComponent {
  readonly photos = input.required<NewPhotos>();
  readonly more = output();
}
