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

/** Label, box, icon and error line of a field. What the field puts inside stands in the box. */
@Component({
  selector: 'vesk-field-frame',
  imports: [ErrorMessageComponent, ImageComponent, TranslatePipe],
  templateUrl: './field-frame-component.html',
  styleUrl: './field-frame-component.scss',
  // The boxes that fields put into the frame get their look here too.
  encapsulation: ViewEncapsulation.None,
  host: { '(click)': 'press($event)' },
})
export class FieldFrameComponent {
  readonly field = input.required<FormField>();
  readonly noBorder = input(false, { transform: booleanAttribute });
  /** Drawn as in use, for fields whose list or calendar holds the focus. */
  readonly open = input(false);

  readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** A press beside the control, on the label, the icon or the edge of the box, is meant for it. */
  protected press(event: MouseEvent) {
    if ((event.target as Element).closest('button, input, textarea, a, mat-select, .cdk-overlay-popover'))
      return;
    this.host.querySelector<HTMLElement>(`#${this.field().id()}`)?.focus();
  }
}
