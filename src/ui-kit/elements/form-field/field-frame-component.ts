import {
  booleanAttribute,
  Component,
  ElementRef,
  inject,
  input,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ErrorMessageComponent } from '../error-message/error-message-component';
import { ImageComponent } from '../image/image-component';
import type { FormField } from './form-field';

/** Draws label, box, icon and error line of a field, whose own content goes into the box. */
@Component({
  selector: 'vesk-field-frame',
  imports: [ErrorMessageComponent, ImageComponent, TranslatePipe],
  templateUrl: './field-frame-component.html',
  styleUrl: './field-frame-component.scss',
  // The styles also serve the boxes that fields put into the frame.
  encapsulation: ViewEncapsulation.None,
  host: { '(click)': 'press($event)' },
})
export class FieldFrameComponent {
  readonly field = input.required<FormField>();
  readonly noBorder = input(false, { transform: booleanAttribute });
  /** Draws the box as focused, while a list or calendar holds the focus. */
  readonly open = input(false);

  readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Gives the control the focus if its label, its icon or the edge of its box is pressed. */
  protected press(event: MouseEvent) {
    if ((event.target as Element).closest('button, input, textarea, a, mat-select, .cdk-overlay-popover'))
      return;
    this.host.querySelector<HTMLElement>(`#${this.field().id()}`)?.focus();
  }
}
