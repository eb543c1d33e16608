import { computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { PageParams } from '~/core/navigation/page-params';
import type { CustomerBookingFormAnswer } from '~/models/customer-booking-form-answer';
import { BookJobService } from '../../shared/book-job-service';
import type { BookingFormAnswer } from '../booking-payloads';
import { buildBookingFormData, isFormValid, mergeFormData } from './form-answers';

/**
 * The questions of the chosen service with their answers. The person's own answers, kept as the page value
 * `bookingFormAnswers`, replace those stored with the old work. Make it where `inject()` works.
 *
 *     protected readonly questions = new ServiceAnswers(() => this.service()?.key);
 *
 *     <app-dynamic-booking-form [forms]="questions.forms.data()" [answers]="questions.answers()"
 *       (answersChange)="questions.keep($event)" />
 */
export class ServiceAnswers {
  private readonly params = inject(PageParams);
  private readonly bookJob = inject(BookJobService);

  readonly forms = query(() => {
    const key = this.serviceKey();
    return key ? this.bookJob.bookingFormTemplate(key) : null;
  });
  readonly stored = query(() => (this.forms.data()?.length && this.storedAnswers?.()) || null);
  readonly answers = computed(() =>
    mergeFormData(this.forms.data(), this.stored.data(), this.params.get('bookingFormAnswers')),
  );
  readonly load = together(this.forms, this.stored);
  /** Nothing may be sent while this is false: required answers could be missing, and stored ones be lost. */
  readonly isKnown = computed(
    () => this.forms.data() !== undefined && !this.load.pending() && !this.load.error(),
  );
  readonly isValid = computed(() => this.isKnown() && isFormValid(this.forms.data(), this.answers()));
  readonly toSend = computed(() => buildBookingFormData(this.forms.data(), this.answers()));

  constructor(
    private readonly serviceKey: () => string | undefined,
    private readonly storedAnswers?: () => QuerySource<CustomerBookingFormAnswer[]> | null,
  ) {}

  keep(bookingFormAnswers: BookingFormAnswer[]): void {
    this.params.set({ bookingFormAnswers });
  }
}
