import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';

/** A rounded button for chips and suggestions. */
@Component({
  selector: 'vesk-pill-button',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <button type="button" [attr.aria-pressed]="selected()" (click)="buttonClick.emit()">
      @if (image()) {
        <vesk-image class="no-margin" [src]="image()" />
      }
      {{ text() | translate }}
      <ng-content />
    </button>
  `,
  styleUrl: './pill-button-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PillButtonComponent {
  readonly image = input('');
  readonly text = input('');
  /** Whether the pill is chosen; null if it is no choice. */
  readonly selected = input<boolean | null>(null);
  readonly buttonClick = output<void>();
}
