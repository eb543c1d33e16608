/*
 * Asks for the details of a complaint and sends them as the final answers, after blocking the pro
 * if the customer wishes. The earlier answers are read first: they decide which questions apply,
 * and without any the customer is sent to the page that asks what happened. Input is kept as a
 * draft in `Handover` from construction until a successful send. `next` sorts out the block
 * question and leads to `send`, either directly or by way of a confirmation that changes the pro's
 * priority.
 */
import { Component, computed, DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, FormRecord } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { selectTimeOpts } from '~/booking/shared/time-options';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { PageParams } from '~/core/navigation/page-params';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { Viewer } from '~/core/session/viewer';
import { Handover } from '~/core/storage/handover';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { withProBlocked } from '~/pros/shared/priority-list';
import { ProsService } from '~/pros/shared/pros-service';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { ComingJobs } from '~/schedule/shared/coming-jobs';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { CleaningCardsService, isCleaningJob } from './cleaning-cards-service';
import { FeedbackCleaningService } from './feedback-cleaning-service';
import { type Answers, type ProJobIds, parseAnswers } from './job-feedback';
import {
  ARRIVED_AT,
  BAD_ATTITUDES,
  BAD_SUPPLIES,
  BLOCK_OPTIONS,
  LEFT_AT,
  MAIN_REASONS,
  MISSING_SUPPLIES,
  NEEDS_WORK_ANSWER_KEYS,
  NEEDS_WORK_SENT,
} from './needs-work-questions';
import { StarRatingComponent } from './star-rating-component';

/** The details of a complaint, and whether the pro may come again. Parameters, in the path: `cleaningId`, `hkJobId`. */
@Component({
  selector: 'app-needs-work-more-info-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    DividerComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    PrefetchDirective,
    RadioButtonComponent,
    SelectComponent,
    StarRatingComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './needs-work-more-info-page.html',
  styles: `
    p {
      margin: 0;
    }
    .times {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: 12px;
    }
  `,
})
export class NeedsWorkMoreInfoPage {
  private readonly cleaningCards = inject(CleaningCardsService);
  private readonly client = inject(ClientService);
  private readonly confirmService = inject(ConfirmService);
  private readonly comingJobs = inject(ComingJobs);
  private readonly feedbackCleaning = inject(FeedbackCleaningService);
  private readonly handover = inject(Handover);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly pros = inject(ProsService);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly lifetime = inject(DestroyRef);
  protected readonly viewer = inject(Viewer);

  private readonly proJob: ProJobIds = {
    jobId: Number(this.params.get('cleaningId')),
    hkJobId: Number(this.params.get('hkJobId')),
  };
  /**
   * Carries the id of the pro's part, so drafts about two pros of one job don't mix.
   */
  private readonly draftName = `needs-work-more-info/${this.proJob.hkJobId}`;
  protected readonly job = query(() => this.cleaningCards.getCleaning(this.proJob.jobId));
  protected readonly feedback = query(() => this.feedbackCleaning.getFreshFeedback(this.proJob));
  /**
   * Undefined while the feedback is loading, and an empty object if it has no answers. The effect
   * in the constructor relies on this difference.
   */
  private readonly answers = computed(() => {
    const feedback = this.feedback.data();
    return feedback && parseAnswers(feedback);
  });

  protected readonly isCleaningJob = isCleaningJob;
  protected readonly mainReasons = MAIN_REASONS;
  protected readonly missingSupplies = MISSING_SUPPLIES;
  protected readonly badSupplies = BAD_SUPPLIES;
  protected readonly badAttitudes = BAD_ATTITUDES;
  protected readonly blockOptions = BLOCK_OPTIONS;
  protected readonly times = selectTimeOpts();

  /**
   * One control for each known answer key, starting at null for "not answered". The keys contain
   * dots, so they should be read by index as here: `get` with a text would split them into a path.
   */
  protected readonly form = new FormRecord(
    Object.fromEntries(NEEDS_WORK_ANSWER_KEYS.map((key) => [key, new FormControl<Answers[string]>(null)])),
  );
  /**
   * These controls stand outside the record because their values aren't answers yet. `send`
   * translates them into answer keys.
   */
  protected readonly mainReason = new FormControl<string | null>(null);
  protected readonly arrivedAt = new FormControl<string | null>(null);
  protected readonly leftAt = new FormControl<string | null>(null);
  protected readonly stars = new FormControl(0, { nonNullable: true });
  protected readonly error = signal('');
  /**
   * A plain field and not a signal: setting it doesn't run the effect again, it only holds the
   * redirect back when the answers next change.
   */
  private isSubmitted = false;

  constructor() {
    // Comes first so that the form already has its draft when the page is drawn.
    this.keepDraft();
    effect(() => {
      const answers = this.answers();
      // Undefined answers mean that loading isn't finished, so nothing is decided yet. After
      // submitting, the feedback is read again, and that must not lead back to the first question.
      if (!answers || this.isSubmitted || Object.keys(answers).length) return;
      const first = `needs-work-what-happened/${this.proJob.jobId}/${this.proJob.hkJobId}`;
      // Untracked, so the effect depends on the answers alone and not on what navigation reads.
      untracked(() => void this.panel.replacePage(this.params, first));
    });
  }

  /** Keeps the input until it is sent: people may go back to tick another problem, or leave the complaint. */
  private keepDraft(): void {
    const { form: answers, mainReason, arrivedAt, leftAt, stars } = this;
    // Groups the controls only to save, restore and watch them together. Grouping makes this their
    // parent, so marking it as pristine reaches each control.
    const draft = new FormGroup({ answers, mainReason, arrivedAt, leftAt, stars });
    draft.patchValue(this.handover.take<typeof draft.value>(this.draftName) ?? {});
    // Left again at once because it was just taken, and the subscription below starts too late to
    // notice the restored values. Without this, opening and leaving the page untouched would lose
    // the draft.
    this.handover.leave(this.draftName, draft.value);
    draft.valueChanges.pipe(takeUntilDestroyed(this.lifetime)).subscribe((value) => {
      this.handover.leave(this.draftName, value);
      // Nothing gets lost, so leaving needs no question.
      draft.markAsPristine();
    });
  }

  protected happened(what: string): boolean {
    // Parsed answers are texts, and a ticked problem is stored as 't'. Any other value, or none,
    // counts as not ticked.
    return this.answers()?.[`what_happened.${what}`] === 't';
  }

  /** Whether a question is shown. A hidden question may have an older answer, which must not be sent. */
  private isAsked(key: string): boolean {
    // The topic is the part before the first dot: `bad_ability.star_rating` belongs to
    // `bad_ability`, and a key without a dot is its own topic.
    const topic = key.replace(/\..*/, '');
    // The second half covers questions that no tick controls. `blacklist_hk` has no matching
    // `what_happened` entry, so it counts as asked, while an entry with a value other than 't'
    // hides its questions.
    return this.happened(topic) || !(`what_happened.${topic}` in (this.answers() ?? {}));
  }

  protected leftEarly(): boolean {
    return this.mainReason.value === ARRIVED_AT;
  }

  /**
   * `send` stores the arrival time under the chosen reason, so a time left over from another
   * reason would be sent with the wrong one.
   */
  protected clearTimes(): void {
    this.arrivedAt.reset();
    this.leftAt.reset();
  }

  protected readonly next = async () => {
    // Set before any request, since the answers can change as soon as the feedback is sent.
    this.isSubmitted = true;
    this.error.set('');
    // A block applies to all properties of the account, so a group manager is not asked.
    const wantsBlock = this.viewer.isMember() ? false : this.form.value['blacklist_hk'];
    // Null means that the question is unanswered, which differs from a plain no: null stops here,
    // true asks for confirmation, and false sends directly.
    if (wantsBlock === null) this.error.set('Make sure to fill all required fields');
    // Doesn't wait: while this button runs, the question's own button could not be pressed.
    else if (wantsBlock) void this.askToBlock();
    else await this.send();
  };

  private async askToBlock(): Promise<void> {
    const [job, pro] = [this.job.data()?.job, this.feedback.data()?.homekeeper];
    if (!job || !pro) return;
    // A job without a service category is treated as a cleaning.
    const category = job.service_type_details?.service_category?.id ?? CLEANING_CATEGORY_ID;
    const question = translate('Never use this pro again for anything in the account?');
    // The body is a promise, so the question can open while coming jobs are still looked up. If
    // they add no text, `trim` removes the space left at the end.
    const isBlocked = await this.confirmService.confirm({
      title: translate('Block {name}?', { name: pro.firstName }),
      body: this.comingJobs
        .keptBy({ id: pro.id, name: pro.firstName })
        .then((kept) => `${question} ${kept}`.trim()),
      backText: 'Go Back',
      confirmText: 'Block Them - Never Use Again',
      isDestructive: true,
      confirmAction: async () => {
        // Reads the list at the moment of confirming and derives the new one from it, so the other
        // pros' priorities come from that reading and not from when the page opened.
        const list = await this.pros.getPros(category, job.address_id);
        await this.pros.updateProsPriorities(withProBlocked(list, pro.id), category, job.address_id);
      },
      // A failed block is reported on this page, and the feedback isn't sent.
      onFailure: (message) => this.error.set(message),
    });
    // The block comes first, so the feedback doesn't report one that failed. Declining the
    // question sends nothing and leaves the answers in place.
    if (isBlocked) await this.sendAfterBlocking();
  }

  /**
   * `next` has already finished by the time the question is answered, so this later send has a
   * loading state of its own.
   */
  @Loading()
  private async sendAfterBlocking(): Promise<void> {
    this.error.set('');
    await this.send();
  }

  private async send(): Promise<void> {
    const reason = this.mainReason.value;
    // Later entries override the form's values for the same key. The chosen reason becomes a key
    // itself, with the arrival time as its value or true if there is none. Without a reason the
    // spread adds nothing. Zero stars mean no rating and become null.
    const answers: Answers = {
      ...this.form.getRawValue(),
      ...(reason && { [reason]: this.arrivedAt.value ?? true }),
      [LEFT_AT]: this.leftAt.value,
      'bad_ability.star_rating': this.stars.value || null,
    };
    // Hidden questions are sent as null rather than left out, so an older answer is replaced. If
    // `bad_ability` is no longer ticked, a rating of 2 goes out as null.
    const asked = Object.entries(answers).map(([key, value]) => [key, this.isAsked(key) ? value : null]);
    try {
      await this.feedbackCleaning.submitMoreNegativeFeedback(
        this.proJob,
        Object.fromEntries(asked) as Answers,
        true,
      );
    } catch (error) {
      this.error.set(errorMessage(error));
      // The draft is still in place at this point, so nothing has to be entered again.
      return;
    }
    this.client.getMoreDetailAddresses(true).catch(() => undefined);
    // Taken only to remove it, and only after success. The result isn't used.
    this.handover.take(this.draftName);
    // Leaves a note with the id of the part, for whoever takes it under this name.
    this.handover.leave(NEEDS_WORK_SENT, this.proJob.hkJobId);
    // Replaces the page, so going back doesn't return to a complaint that was already sent.
    await this.panel.replacePage(this.params, 'success', {
      header: 'Feedback Submitted',
      body: 'Thanks so much for your feedback, we do take it very seriously and will keep it anonymous.',
      buttonText: 'Go to My Schedule',
      buttonRoute: this.wayToSchedule.path(),
    });
  }
}
