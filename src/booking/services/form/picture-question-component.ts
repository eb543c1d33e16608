import { Component, computed, inject, input, output } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { AttachmentService, PHOTOS } from '~/core/media/attachment-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { uniqueFieldId } from '~/ui-kit/elements/form-field/unique-field-id';
import type { BookingFormInput } from '../booking-form-template';
import { type AnswerValue, textsOf, valueOfPictures } from './form-answers';

/** A question of a booking form that the person answers with one or several pictures. */
@Component({
  selector: 'app-picture-question',
  imports: [ErrorMessageComponent, TranslatePipe],
  templateUrl: './picture-question-component.html',
  styleUrl: './picture-question-component.scss',
  host: {
    role: 'group',
    tabindex: '-1',
    '[attr.aria-labelledby]': 'labelId',
    '[attr.aria-invalid]': 'isMissing()',
  },
})
export class PictureQuestionComponent {
  private readonly attachments = inject(AttachmentService);

  readonly question = input.required<BookingFormInput>();
  readonly submitted = input(false);
  readonly value = input<AnswerValue>();
  readonly answered = output<AnswerValue>();
  /** Why a picture could not be added. Empty once the next try begins. */
  readonly failure = output<string>();

  protected readonly labelId = uniqueFieldId();
  protected readonly addresses = computed(() => textsOf(this.value()));
  protected readonly takesSeveral = computed(() => this.question().data?.type === 'images');
  protected readonly isMissing = computed(
    () => this.submitted() && this.question().is_required && !this.addresses().length,
  );

  protected nameOf(address: string): string {
    return (!address.startsWith('data:') && address.split('/').at(-1)) || 'image';
  }

  protected async add(): Promise<void> {
    this.failure.emit('');
    try {
      const { url } = await this.attachments.addAttachment('concierge-attachments', PHOTOS);
      this.keep([...this.addresses(), url]);
    } catch (error) {
      this.failure.emit(errorMessage(error));
    }
  }

  protected remove(address: string): void {
    this.keep(this.addresses().filter((one) => one !== address));
  }

  private keep(addresses: string[]): void {
    this.answered.emit(valueOfPictures(this.question(), addresses));
  }
}
