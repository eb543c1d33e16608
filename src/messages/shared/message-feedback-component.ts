import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { FormControl } from '@angular/forms';
import { ConciergeApiService } from '~/concierge/shared/concierge-api-service';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';

/** After this time the form's animation is over. */
const OPENED_MS = 250;

/** The open form. Only one message has its form open at a time. */
const openForm = signal<{ of: MessageFeedbackComponent; kind: 'positive' | 'negative' } | null>(null);

/**
 * Thumbs up and down for what the concierge has written, and the form that they open. The element's content stands
 * before the thumbs.
 *
 *     <app-message-feedback [messageId]="message.id">{{ 'Sent by Concierge' | translate }}</app-message-feedback>
 */
@Component({
  selector: 'app-message-feedback',
  imports: [FormDirective, ImageComponent, TextareaComponent, TranslatePipe],
  templateUrl: './message-feedback-component.html',
  styleUrl: './message-feedback-component.scss',
})
export class MessageFeedbackComponent {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly util = inject(UtilService);
  private readonly form = viewChild<ElementRef<HTMLElement>>('form');

  readonly messageId = input.required<number>();
  /** The feedback that was already given. If set, the thumbs only show it. */
  readonly given = input<'positive' | 'negative'>();
  /**
   * If set, the form takes the focus when it opens. Set it near another box, which would otherwise get the typed text.
   */
  readonly takesFocus = input(false, { transform: booleanAttribute });
  readonly submitted = output<'positive' | 'negative'>();

  protected readonly text = new FormControl('', { nonNullable: true });
  protected readonly isSubmitting = signal(false);
  protected readonly kind = computed(() => (openForm()?.of === this ? openForm()?.kind : null));

  constructor() {
    afterRenderEffect(() => {
      if (!this.kind() || !this.takesFocus()) return;
      this.form()?.nativeElement.querySelector('textarea')?.focus({ preventScroll: true });
    });
    this.destroyRef.onDestroy(() => this.close());
  }

  protected open(kind: 'positive' | 'negative'): void {
    if (this.given()) return;
    if (!this.kind()) this.text.reset();
    openForm.set({ of: this, kind });
    setTimeout(
      () => this.form()?.nativeElement.scrollIntoView({ behavior: 'smooth', block: 'nearest' }),
      OPENED_MS,
    );
  }

  protected close(): void {
    if (this.kind()) openForm.set(null);
  }

  protected async submit(text: string): Promise<void> {
    const kind = this.kind();
    if (this.isSubmitting() || !kind) return;
    this.isSubmitting.set(true);
    try {
      await this.conciergeApi.submitFeedback({
        action_taken_key: 'chat_room_message_sent',
        action_object_id: this.messageId(),
        feedback_status: kind === 'positive' ? 'approved' : 'rejected',
        ...(text.trim() && { feedback_text: text.trim() }),
      });
      this.close();
      if (!this.destroyRef.destroyed) this.submitted.emit(kind);
      this.util.showSuccess('Feedback submitted');
    } catch (error) {
      this.util.showError(errorMessage(error, 'Failed to submit feedback'));
    } finally {
      this.isSubmitting.set(false);
    }
  }
}
