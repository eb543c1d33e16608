import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  input,
  numberAttribute,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { BoxTextDirective } from '../form-field/box-text-directive';
import { FieldActions } from '../form-field/field-actions';
import { FieldFrameComponent } from '../form-field/field-frame-component';
import { FormField } from '../form-field/form-field';
import { LONGEST_NAME, nameLimitReached } from '../form-field/name-limit';
import { ImageComponent } from '../image/image-component';

/** The text field for several lines. With a right action, it is a message box in which Enter sends. */
@Component({
  selector: 'vesk-textarea',
  imports: [BoxTextDirective, CdkTextareaAutosize, FieldFrameComponent, ImageComponent, TranslatePipe],
  templateUrl: './textarea-component.html',
  styleUrl: './textarea-component.scss',
})
export class TextareaComponent extends FormField<string> {
  readonly leftIconAction = input<(() => unknown) | null>();
  readonly rightIconAction = input<(() => unknown) | null>();
  /** Whether files go with the message, which then needs no text. */
  readonly hasAttachment = input(false, { transform: booleanAttribute });
  /** For the name of a person or thing: limits the text to `LONGEST_NAME`. */
  readonly isName = input(false, { transform: booleanAttribute });
  /** The height of the empty box, in lines. */
  readonly rows = input(1, { transform: numberAttribute });
  /** Name of a drawing in `assets/svg/`. */
  readonly attachmentIcon = input('camera');

  protected readonly longest = computed(() => (this.isName() ? LONGEST_NAME : null));
  protected readonly actions = new FieldActions(this.actionError);
  protected readonly text = computed(() => String(this.innerValue() ?? ''));
  protected readonly hasContent = computed(() => this.text() !== '' || this.hasAttachment());

  /** Whether the text must be measured, which takes long. Many browsers fit the box to its text by themselves. */
  protected readonly isMeasured = !('fieldSizing' in document.documentElement.style);
  private readonly autosize = viewChild.required(CdkTextareaAutosize);

  constructor() {
    super();
    // Fits the box to a text that the page writes. For typed text, it grows by itself.
    afterRenderEffect(() => {
      this.text();
      this.autosize().resizeToFitContent();
    });
  }

  protected override limitReached(): string | null {
    return this.isName() ? nameLimitReached(this.text()) : null;
  }

  protected async onEnter(event: Event) {
    // An Enter that picks a word of an input method sends nothing. Shift with Enter does not come here.
    if (!this.rightIconAction() || !this.hasContent() || (event as KeyboardEvent).isComposing) return;
    // While something else is being sent, Enter neither sends the text nor adds a line.
    event.preventDefault();
    await this.actions.run(this.rightIconAction());
  }
}
