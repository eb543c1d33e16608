import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { BookService } from '~/booking/shared/book-service';
import { rescheduleParams } from '~/booking/shared/reschedule-params';
import { QueryClient } from '~/core/data/query-client';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import type { ChatSuggestion } from '~/models/chat-suggestion';
import type { MessageSubject } from '~/models/shared-inbox-message';
import { JobActions } from '~/schedule/shared/job-actions';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import type { Question } from '~/shell/confirm/question';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ChatSuggestionsService } from '../suggestions/chat-suggestions-service';
import { inEnglish } from '../suggestions/suggestion-times';

/** The card of `app-message` for a waiting suggestion to move or cancel a job. */
@Component({
  selector: 'app-message-suggestion',
  imports: [CardComponent, ImageComponent, TextComponent, TranslatePipe],
  templateUrl: './message-suggestion-component.html',
  styleUrl: './message-suggestion-component.scss',
})
export class MessageSuggestionComponent {
  private readonly book = inject(BookService);
  private readonly confirmService = inject(ConfirmService);
  private readonly jobActions = inject(JobActions);
  private readonly panel = inject(RightSidePanelService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly suggestions = inject(ChatSuggestionsService);
  private readonly util = inject(UtilService);

  readonly suggestion = input.required<ChatSuggestion>();
  readonly subject = input<MessageSubject>();
  /** When the suggestion was made, as text. */
  readonly time = input.required<string>();
  readonly proId = input<number | null>();
  readonly addExtraPadding = input.required<boolean>();
  /** Why an action has failed; empty once an action has succeeded. */
  readonly failed = output<string>();

  protected readonly isWaiting = linkedSignal(() => this.suggestion().status === 'waiting');
  protected readonly service = computed(() => serviceTitle(this.subject()?.service_type_details?.name ?? ''));
  protected readonly oldStart = computed(() => {
    const job = this.subject()?.job;
    return shown(job?.date, job?.start_time);
  });
  protected readonly newStart = computed(() => {
    const { new_date, new_start_time } = this.suggestion().data;
    return new_date ? shown(new_date, new_start_time || this.subject()?.job?.start_time) : null;
  });

  protected readonly dismissSuggestion = pressAction(async () => {
    await this.suggestions.dismissAISuggestion(this.suggestion());
    this.util.showSuccess('Suggestion Hidden');
    this.isWaiting.set(false);
  }, 5000);

  protected rescheduleJob(): Promise<void> {
    return this.perform('Job Rescheduled', {
      title: 'Reschedule Job?',
      body: 'Are you sure you want to reschedule this job?',
      confirmText: 'Reschedule',
    });
  }

  protected cancelJob(): Promise<void> {
    const { booking } = this.subject() ?? {};
    const question = translate('Are you sure you want to cancel this job?');
    return this.perform('Job Cancelled', {
      title: 'Cancel Job?',
      body: booking
        ? this.jobActions.feeToCancel(booking.id).then((fee) => `${question} ${fee}`.trim())
        : question,
      confirmText: 'Cancel',
      isDestructive: true,
    });
  }

  protected async goToBookingViewRescheduleJob(): Promise<void> {
    const { address, job, booking } = this.subject() ?? {};
    try {
      // Without the booking, the work would be offered as a cleaning, and lose its note and answers.
      const details = booking && (await this.queries.fetch(this.schedule.booking(booking.id)));
      await this.book.goToBookJob({
        address,
        bookingType: 'reschedule_job',
        jobId: job?.id,
        hkId: this.proId() ?? undefined,
        filterByPro: true,
        ...(details && rescheduleParams(details)),
        shouldNotDefaultToLastPro: false,
      });
    } catch (error) {
      this.failed.emit(errorMessage(error));
    }
  }

  private async perform(success: string, question: Question): Promise<void> {
    const isDone = await this.confirmService.confirm({
      ...question,
      backText: 'Go Back',
      confirmAction: () => this.suggestions.performAISuggestion(this.suggestion()),
      onFailure: (message) => this.failed.emit(message),
    });
    if (!isDone) return;
    this.util.showSuccess(success);
    this.failed.emit('');
    this.isWaiting.set(false);
    this.panel.closeRightSidePanel();
  }
}

function shown(date: string | null | undefined, time: string | null | undefined) {
  return { date: date ? formatDateTime(date, 'MMM d') : '', time: inEnglish(time, 'h:mma').toLowerCase() };
}
