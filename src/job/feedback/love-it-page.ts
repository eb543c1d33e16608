/*
 * Takes a review and an optional tip for a pro whose work pleased the customer. Opening the page
 * already starts positive feedback in the background, and the stored review and tip fill the form
 * as they load. `submit` waits for that start, sends the review, then the tip if it changed, and
 * hands over to `finish`. There the customer is either invited to review the application or shown
 * the success page.
 */
import { Component, DestroyRef, computed, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { keepEntered } from '~/core/forms/keep-entered';
import { query } from '~/core/data/query';
import { formatCents } from '~/core/format/v-currency-pipe';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { centsOf } from '~/core/util/cents-of';
import { UtilService } from '~/core/util/util-service';
import { TipsProvider } from '~/job-history/shared/tips-provider';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { AppReviewInvitation } from './app-review-invitation';
import { CleaningCardsService } from './cleaning-cards-service';
import { FeedbackCleaningService } from './feedback-cleaning-service';
import type { ProJobIds } from './job-feedback';

/**
 * Stands in the `tip` control in place of an amount, so it must not be a text that reads as a
 * number of cents.
 */
const CUSTOM_TIP = 'customTip';

/** Praise for a pro's part in a job, with a review and a tip. Parameters, in the path: `jobId`, `hkJobId`. */
@Component({
  selector: 'app-love-it-page',
  imports: [
    ButtonComponent,
    CardComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    PrefetchDirective,
    RadioButtonComponent,
    TextComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './love-it-page.html',
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class LoveItPage {
  private readonly cleaningCards = inject(CleaningCardsService);
  private readonly client = inject(ClientService);
  private readonly feedbackCleaning = inject(FeedbackCleaningService);
  private readonly invitation = inject(AppReviewInvitation);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly tipsProvider = inject(TipsProvider);
  private readonly util = inject(UtilService);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly lifetime = inject(DestroyRef);

  private readonly proJob: ProJobIds = {
    jobId: Number(this.params.get('jobId')),
    hkJobId: Number(this.params.get('hkJobId')),
  };
  protected readonly job = query(() => this.cleaningCards.getCleaning(this.proJob.jobId));
  protected readonly feedback = query(() => this.feedbackCleaning.getFeedback(this.proJob));
  protected readonly tips = query(() => this.tipsProvider.getCleaningTips(this.proJob.jobId));
  /**
   * The tip already given for this pro's part, in cents. Tips to other pros of the same job and
   * entries of other categories are passed over, and 0 means none.
   */
  private readonly formerTip = computed(
    () =>
      this.tips.data()?.find((tip) => tip.category === 'tip' && tip.homekeeper_job_id === this.proJob.hkJobId)
        ?.amount ?? 0,
  );
  /**
   * Starts when the page is created. The catch settles the promise in either case, so a failed
   * start neither blocks `submit` nor surfaces as an unhandled rejection.
   */
  private readonly started = this.feedbackCleaning
    .startFeedback(this.proJob.jobId, this.proJob.hkJobId, 'positive')
    .catch(() => undefined);

  /**
   * Values are cents as text, because the radio buttons compare them with the control's text: 5
   * dollars becomes '500'.
   */
  protected readonly tipOptions = [
    { viewValue: 'No Tip', value: '0' },
    ...[5, 10, 15, 20].map((dollars) => ({ viewValue: `$${dollars}`, value: String(dollars * 100) })),
    { viewValue: 'Custom Tip', value: CUSTOM_TIP },
  ];
  protected readonly form = new FormGroup({
    review: new FormControl('', { nonNullable: true }),
    tip: new FormControl('0', { nonNullable: true }),
    customTip: new FormControl('', { nonNullable: true }),
  });
  // Shows the stored feedback at first: people who come to tip have often reviewed the job before.
  protected readonly submission = new Submission(this.form, () => ({
    review: this.feedback.data()?.homekeeper_job_feedback?.text,
    ...this.choiceOf(this.formerTip()),
  }));

  constructor() {
    // Passes the changes rather than all values, so stored feedback that was merely shown isn't
    // kept as if the customer had typed it.
    keepEntered(this.form, () => this.submission.changes());
  }

  protected hasCustomTip(): boolean {
    return this.form.value.tip === CUSTOM_TIP;
  }

  protected readonly submit = async () => {
    const { review, tip, customTip } = this.form.getRawValue();
    // Both branches end in cents. The custom field holds an amount typed in dollars, for which
    // `centsOf` may give null, while an offered option such as '1500' needs only `Number`.
    const cents = this.hasCustomTip() ? centsOf(customTip) : Number(tip);
    try {
      // The start must reach the back end before the review, or the two requests could overtake
      // each other.
      await this.started;
      await this.feedbackCleaning.submitMorePositiveFeedback(this.proJob, review);
      // Compared with the stored tip, so sending the page again for a changed review doesn't
      // repeat the tip. With 500 stored, choosing $5 sends nothing, while $10 sends 1000.
      if (cents !== null && cents !== this.formerTip())
        await this.tipsProvider.addTip(this.proJob.jobId, this.proJob.hkJobId, cents);
    } catch (error) {
      this.util.showError(errorMessage(error), 10_000);
      // The input stays in the form for another try, and no invitation follows a failure.
      return;
    }
    // Forgets the sent input: an invitation may still keep the page open.
    this.params.set({ entered: undefined });
    // Refreshes the addresses in the background. The feedback is already stored, so a failure here
    // is ignored.
    this.client.getMoreDetailAddresses(true).catch(() => undefined);
    await this.finish();
  };

  /**
   * Turns a stored amount into form values. 1000 matches the $10 option and selects it, 0 selects
   * 'No Tip', and 1250 matches none, so the custom option is chosen and its field filled with the
   * formatted amount.
   */
  private choiceOf(cents: number) {
    const isOffered = this.tipOptions.some(({ value }) => value === String(cents));
    return isOffered ? { tip: String(cents) } : { tip: CUSTOM_TIP, customTip: formatCents(cents) };
  }

  private async finish(): Promise<void> {
    // False means that no invitation was shown, so the customer still needs a thank-you. After an
    // answered one, the success page would be one message too many.
    if (!(await this.invitation.offer())) {
      await this.panel.replacePage(this.params, 'success', {
        header: 'Thanks For Your Feedback!',
        body: "We're glad you loved your cleaning!",
        buttonText: 'Go to My Cleanings',
        buttonRoute: this.wayToSchedule.path(),
      });
    } else if (!this.lifetime.destroyed) {
      // Skipped if the page was closed while the invitation was open, since leaving then would
      // move the customer away from wherever they have gone.
      await this.wayToSchedule.leaveJob(this.panel.isOpen());
    }
  }
}
