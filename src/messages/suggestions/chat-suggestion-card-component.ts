import { Component, computed, inject, input, output, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { ChatSuggestion } from '~/models/chat-suggestion';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
import { feeNotice } from '~/schedule/shared/cancellation-fee';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ChatSuggestionsService } from './chat-suggestions-service';
import { inEnglish } from './suggestion-times';

const SUCCESS_MESSAGES = new Map([
  ['cancel_booking', 'Job cancelled successfully'],
  ['reschedule_booking', 'Job rescheduled successfully'],
  ['send_chat_room_message', 'Message sent successfully'],
]);

/**
 * A suggestion of the AI as a question. The card takes no room unless the suggestion is waiting and of a known kind.
 *
 *     <app-chat-suggestion-card [suggestion]="entry" [homekeeperName]="name" (suggestionPerformed)="settle(entry)" />
 */
@Component({
  selector: 'app-chat-suggestion-card',
  imports: [LoadErrorComponent, TranslatePipe],
  templateUrl: './chat-suggestion-card-component.html',
  styleUrl: './chat-suggestion-card-component.scss',
  host: { '[style.display]': 'chatSuggestion() ? "block" : "none"' },
})
export class ChatSuggestionCardComponent {
  private readonly schedule = inject(ScheduleService);
  private readonly suggestions = inject(ChatSuggestionsService);
  private readonly util = inject(UtilService);

  /** An entry of the type "chat_suggestion". */
  readonly suggestion = input<SharedInboxMessage | null>();
  readonly homekeeperName = input('');
  /** Used if a suggested message names no pro. */
  readonly otherSide = input('');
  readonly suggestionPerformed = output<void>();
  readonly suggestionDismissed = output<void>();

  protected readonly running = signal<'performing' | 'dismissing' | null>(null);

  protected readonly chatSuggestion = computed(() => {
    const suggestion = this.suggestion()?.content.chat_suggestion;
    return suggestion?.status === 'waiting' && SUCCESS_MESSAGES.has(suggestion.name) ? suggestion : null;
  });

  protected readonly suggestionTitle = computed(() => {
    const kind = this.chatSuggestion()?.name;
    if (kind === 'cancel_booking') return translate('Do you want to cancel this Job?');
    if (kind === 'reschedule_booking') return translate('Do you want to reschedule this Job?');
    const name = this.homekeeperName() || this.otherSide();
    return name
      ? translate('Do you want to send a message to {name}?', { name })
      : translate('Do you want to send a message to this pro?');
  });

  protected readonly toCancel = query(() => {
    const { name, data } = this.chatSuggestion() ?? {};
    return name === 'cancel_booking' && data?.booking_id ? this.schedule.booking(data.booking_id) : null;
  });
  protected readonly fee = computed(() => {
    const details = this.toCancel.data();
    return details ? feeNotice([details.booking]) : '';
  });
  /** Whether it is known what "Yes" costs. Only a cancellation may cost something. */
  protected readonly isTold = computed(
    () => !!this.toCancel.data() || !(this.toCancel.pending() || this.toCancel.error()),
  );

  protected readonly currentJob = computed(() => {
    const { job, service_type_details } = this.suggestion()?.metadata ?? {};
    return {
      service: serviceTitle(service_type_details?.name || 'Job'),
      ...shown(job?.date, job?.start_time),
    };
  });

  /** The new start, with the job's date or time if only one changes. */
  protected readonly newStart = computed(() => {
    const { new_date, new_start_time } = this.chatSuggestion()?.data ?? {};
    const { job } = this.suggestion()?.metadata ?? {};
    return new_date || new_start_time
      ? shown(new_date || job?.date, new_start_time || job?.start_time)
      : null;
  });

  protected async onSend(suggestion: ChatSuggestion): Promise<void> {
    if (!this.isTold()) return;
    await this.answer('performing', 'Action failed', async () => {
      await this.suggestions.performAISuggestion(suggestion, this.suggestion()?.chat_room_key);
      this.util.showSuccess(SUCCESS_MESSAGES.get(suggestion.name) ?? 'Action completed successfully');
      this.suggestionPerformed.emit();
    });
  }

  protected onDismiss(suggestion: ChatSuggestion): Promise<void> {
    return this.answer('dismissing', 'Failed to dismiss suggestion', async () => {
      await this.suggestions.dismissAISuggestion(suggestion);
      this.util.showSuccess('Suggestion dismissed');
      this.suggestionDismissed.emit();
    });
  }

  private async answer(how: 'performing' | 'dismissing', failure: string, work: () => Promise<void>) {
    if (this.running()) return;
    this.running.set(how);
    try {
      await work();
    } catch (error) {
      this.util.showError(errorMessage(error, failure));
    } finally {
      this.running.set(null);
    }
  }
}

function shown(date: string | null | undefined, time: string | null | undefined) {
  return { date: inEnglish(date, 'EEE, MMM d'), time: inEnglish(time, 'h:mm a') };
}
