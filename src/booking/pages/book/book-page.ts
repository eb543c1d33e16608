/*
 * Shows the booking page and joins the parts that hold its logic. The component provides its own
 * instances of the choices, times, steps and order, so these live and end with the page, and the
 * steps inside it can share them. Headings and summaries are derived from their signals. Two
 * effects run beside the template: one leads away when there is nothing to book or move, the other
 * carries the focus along when the step changes.
 */
import { Component, ElementRef, afterRenderEffect, computed, effect, inject, untracked } from '@angular/core';
import { QuestionLabelPipe } from '~/core/format/question-label-pipe';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import type { BookingType } from '../../services/booking-types';
import { ConfirmPages } from '../../services/sending/confirm-pages';
import { buildDetailsSummaryItems } from './answer-summary';
import { BookChoices } from './book-choices';
import { BookOrder } from './book-order';
import { Step } from './book-page-params';
import { BookSteps } from './book-steps';
import { BookTimes } from './book-times';
import { CategoryBrowser } from './category-browser';
import { ConfirmStepComponent } from './steps/confirm-step-component';
import { DetailsStepComponent } from './steps/details-step-component';
import { LocationStepComponent } from './steps/location-step-component';
import { ServiceStepComponent } from './steps/service-step-component';
import { TimeStepComponent } from './steps/time-step-component';

const TITLES: Record<BookingType, string> = {
  add_job: 'Book Job',
  add_one_time_job: 'Add One Time Job',
  reschedule_job: 'Reschedule Job',
  reschedule_plan: 'Reschedule Plan',
};

/** A whole booking in up to five steps, from the property to the payment. Parameters: `BookPageParams`. */
@Component({
  selector: 'app-book-page',
  imports: [
    ConfirmStepComponent,
    DetailsStepComponent,
    LoaderComponent,
    LocationStepComponent,
    QuestionLabelPipe,
    ScrollWrapperComponent,
    ServiceStepComponent,
    TimeStepComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  providers: [BookChoices, BookOrder, BookSteps, BookTimes, CategoryBrowser],
  templateUrl: './book-page.html',
  styleUrl: './book-page.scss',
})
export class BookPage {
  private readonly params = inject(PageParams);
  private readonly pages = inject(ConfirmPages);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly times = inject(BookTimes);
  private readonly order = inject(BookOrder);
  protected readonly choices = inject(BookChoices);
  protected readonly steps = inject(BookSteps);

  protected readonly Step = Step;
  protected readonly stepTitle = computed(() => TITLES[this.choices.bookingType()]);
  /**
   * Texts exist for five steps, but `steps.all()` decides which are shown, and may leave out the
   * service step. The details summary is blank once there are answers to list.
   */
  protected readonly sections = computed(() => {
    const { propertyName, subcategory, serviceLine } = this.choices;
    const texts = {
      [Step.location]: { title: 'Location', summary: propertyName() },
      [Step.service]: { title: 'Service', summary: translate(subcategory()?.name ?? '') },
      [Step.details]: { title: 'Details', summary: this.answers().length ? '' : serviceLine() },
      [Step.time]: { title: 'Date & Time', summary: this.times.summary() },
      [Step.confirm]: { title: this.order.checkout.needsCard() ? 'Confirm & Pay' : 'Confirm', summary: '' },
    };
    return this.steps.all().map((step) => ({ step, ...texts[step] }));
  });
  /**
   * `sections` may use this field although it is declared later, because a computed runs only when
   * it is first read.
   */
  protected readonly answers = computed(() =>
    buildDetailsSummaryItems(this.choices.forms.data(), this.choices.answers()),
  );

  constructor() {
    effect(() => {
      // Untracked, so that signals read while leaving don't make the effect run again.
      if (this.lacksSubject()) untracked(() => void this.pages.showIssueAccessingPage(this.params));
    });

    // The pressed button disappears with its step, so focus and view move to the next step.
    let shown: Step | undefined;
    afterRenderEffect(() => {
      // Until the choices are ready no step is remembered, so changes during loading don't count
      // as moves.
      if (!this.choices.isStarted()) return;
      const step = this.steps.current();
      // The first run only stores the step: a page that opens at step 3 leaves the focus where it
      // is, and going on to 4 moves it.
      if (step === (shown ??= step)) return;
      shown = step;
      const header = this.element.querySelector<HTMLElement>('[aria-current="step"]');
      // Focusing would scroll by itself, so that is switched off, and the next line scrolls no
      // further than needed.
      header?.focus({ preventScroll: true });
      header?.scrollIntoView({ block: 'nearest' });
    });
  }

  /** Whether the property or the work to move is missing. */
  private lacksSubject(): boolean {
    const { properties, values } = this.choices;
    const { bookingType, planId, bookingId, jobId } = values();
    // Only a loaded, empty list counts as missing; undefined data, as before loading ends, does
    // not.
    if (properties.data()?.length === 0) return true;
    if (bookingType === 'reschedule_plan') return !planId;
    return bookingType === 'reschedule_job' && !bookingId && !jobId;
  }
}
