import { computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { controlOf } from '~/core/forms/control-of';
import { PageParams } from '~/core/navigation/page-params';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import type { OriginalJobData } from '../../shared/book-job-params';

/**
 * The note for a new job, kept as the page value `jobNote`. Until the person types, it is the first text note of the
 * moved job. Make it where `inject()` works.
 */
export class JobNote {
  private readonly params = inject(PageParams);
  private readonly schedule = inject(ScheduleService);

  readonly stored = query(() => {
    const id = !firstText(this.original?.originalJobNotes) && this.original?.originalBookingId;
    return id ? this.schedule.bookingNotes(id) : null;
  });
  private readonly former = computed(
    () => firstText(this.original?.originalJobNotes) || firstText(this.stored.data()),
  );
  readonly text = computed(() => this.params.get<string>('jobNote') ?? this.former());
  readonly field = controlOf(this.text);
  /** For a `BookingDraft`. */
  readonly toSend = computed(() => ({ note: this.text(), formerNote: this.former() }));

  constructor(private readonly original: OriginalJobData | undefined) {
    if (this.params.get('jobNote')) this.field.markAsDirty();
    this.field.valueChanges.subscribe((typed) => {
      if ((typed ?? '') !== this.text()) this.params.set({ jobNote: typed ?? '' });
    });
  }
}

function firstText(notes: OriginalJobData['originalJobNotes']): string {
  return notes?.find(({ type }) => type === 'text')?.text ?? '';
}
