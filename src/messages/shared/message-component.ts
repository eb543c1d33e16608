import { booleanAttribute, Component, computed, inject, input, output, signal } from '@angular/core';
import { Router } from '@angular/router';
import { nameOf } from '~/core/format/name-of';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { ModalRef } from '~/core/modal/modal-ref';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { jobPath } from '~/schedule/shared/job-path';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import { calculateMessageDateTime, getCallMinutes, type MessageEntry } from '../message/message-entry';
import { MessageSuggestionComponent } from '../message/message-suggestion-component';

/**
 * An entry as a card: a text, a call or a suggestion of a conversation, a note on a bill, or a line about the course of
 * a job.
 *
 *     <app-message [message]="entry" [proId]="pro.id" />
 *     <app-message isInvoiceNote [message]="note" />
 */
@Component({
  selector: 'app-message',
  imports: [
    CardComponent,
    ErrorMessageComponent,
    ImageComponent,
    InitialsIconComponent,
    MessageSuggestionComponent,
    PhotoNoteComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './message-component.html',
  styleUrl: './message-component.scss',
})
export class MessageComponent {
  private readonly modal = inject(ModalRef, { optional: true });
  private readonly panel = inject(RightSidePanelService);
  private readonly router = inject(Router);

  readonly message = input.required<MessageEntry>();
  /** Passed on to the job's page, and to the choice of another time. */
  readonly proId = input<number | null>();
  /** Whether a call shows a link to its job. */
  readonly showJobLink = input(true, { transform: booleanAttribute });
  readonly isInvoiceNote = input(false, { transform: booleanAttribute });
  /** Whether the sender is known by a number only, and has no initials. */
  readonly isUnknownNumber = input(false, { transform: booleanAttribute });
  readonly addExtraPadding = input(true, { transform: booleanAttribute });
  /** Emits when a note's photo has come, and the card has its final height. */
  readonly messageImagesLoaded = output<void>();

  protected readonly errorMessage = signal('');

  protected readonly messageDateTime = computed(() => calculateMessageDateTime(this.message()));
  protected readonly sender = computed(() => {
    const { from_member } = this.message();
    return from_member?.first_name === 'Guest' ? 'Guest' : nameOf(from_member);
  });

  protected readonly call = computed(() => {
    const { text = '', phone_status: status } = this.message().content ?? {};
    const seconds = typeof status === 'object' ? status?.duration : null;
    return {
      text,
      isGoingOn: text === 'Calling...' || text === 'Call in-progress...',
      length: text === 'Call finished.' ? getCallMinutes(seconds) : '',
    };
  });

  protected readonly jobDate = computed(() => {
    const { metadata, job } = this.message();
    if (!this.showJobLink() || !metadata?.job?.id) return null;
    return formatDateTime(metadata.job.start_datetime, 'MMM d', job?.timezone_name ?? 'local');
  });

  @Loading({ bar: true })
  protected async goToJobPage(): Promise<void> {
    const job = this.message().metadata?.job;
    if (!job) return;
    const { id, address_id: addressId, is_private: isPrivate, state } = job;
    const backPage = this.router.url.slice(1).replace(/[?#].*/, '');
    try {
      await this.panel.navigateTo(jobPath({ id, addressId, isPrivate, isPast: state !== 'scheduled' }), {
        jobId: id,
        addressId,
        backPage,
        proId: this.proId(),
      });
      this.modal?.close();
    } catch (error) {
      this.errorMessage.set(errorMessage(error));
    }
  }
}
