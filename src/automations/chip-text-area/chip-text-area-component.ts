import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  output,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { uniqueFieldId } from '~/ui-kit/elements/form-field/unique-field-id';
import { ChipBox } from './chip-box';
import type { ChipTextAreaBody, PlaceholderChip } from './placeholder-chip';

/**
 * Free text with chips, each of which stands for an output of a workflow's step. The value is markup with the
 * placeholders of the chips. The page keeps the value, and passes it back. The component's content, a hint, stands
 * below the title.
 *
 *     <vesk-chip-text-area inputTitle="Body" [body]="{ content: text(), chips }" (inputChange)="text.set($event)" />
 *     <vesk-chip-text-area readonly [body]="{ content, chips }" />
 */
@Component({
  selector: 'vesk-chip-text-area',
  imports: [ErrorMessageComponent, TranslatePipe],
  templateUrl: './chip-text-area-component.html',
  styleUrl: './chip-text-area-component.scss',
  // Angular does not draw the editable area, so encapsulated styles would not reach it.
  encapsulation: ViewEncapsulation.None,
  host: { '[class.readonly]': 'readonly()', '(click)': 'press($event)' },
})
export class ChipTextAreaComponent {
  readonly body = input.required<ChipTextAreaBody>();
  readonly inputTitle = input('');
  readonly isRequired = input(false, { transform: booleanAttribute });
  /** If set, a required box shows an error while it is empty. */
  readonly submitted = input(false);
  /** Later changes have no effect. */
  readonly readonly = input(false, { transform: booleanAttribute });
  /** If false, pasted content becomes plain text. */
  readonly applyFormatting = input(true);

  /** After each change that the person makes. */
  readonly inputChange = output<string>();
  readonly inputFocusIn = output();

  protected readonly id = uniqueFieldId();
  protected readonly error = computed(() =>
    this.submitted() && this.isRequired() && !this.body().content.trim()
      ? translate('{title} is required.', { title: translate(this.inputTitle()) })
      : '',
  );

  private readonly area = viewChild.required<ElementRef<HTMLElement>>('area');
  private box?: ChipBox;

  constructor() {
    effect(() => {
      const [area, body] = [this.area(), this.body()];
      untracked(() => {
        this.box ??= new ChipBox(area.nativeElement, {
          readonly: this.readonly(),
          applyFormatting: this.applyFormatting,
          changed: (value) => this.inputChange.emit(value),
        });
        this.box.show(body);
      });
    });
    inject(DestroyRef).onDestroy(() => this.box?.destroy());
  }

  /** Inserts a chip where the caret last was, or else at the end. */
  appendPlaceholder(chip: PlaceholderChip): void {
    this.box?.insert(chip);
  }

  /** Focuses the box at a press on its label, since only a native field can be tied to a label. */
  protected press(event: MouseEvent): void {
    if ((event.target as Element).matches('.field-label-inline')) this.box?.focus();
  }
}
