import { booleanAttribute, Component, input, output, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';
import { IconComponent } from '../icon/icon-component';

/** A ring with an icon in it, tinted while it is chosen. */
@Component({
  selector: 'vesk-small-round-button',
  imports: [IconComponent, ImageComponent, TranslatePipe],
  template: `
    <button
      type="button"
      [class]="buttonClass()"
      [class.selected]="selected()"
      [attr.aria-label]="label() | translate"
      (click)="buttonClick.emit()"
    >
      @if (icon()) {
        <vesk-icon class="no-margin" [name]="icon()" [size]="19" />
      }
      @if (image()) {
        <vesk-image class="no-margin" width="19" [src]="image()" />
      }
    </button>
  `,
  styleUrl: './small-round-button-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SmallRoundButtonComponent {
  /** What the button does, for screen readers. */
  readonly label = input.required<string>();
  readonly icon = input('');
  readonly image = input('');
  readonly selected = input(false, { transform: booleanAttribute });
  readonly buttonClass = input('');
  readonly buttonClick = output<void>();
}
