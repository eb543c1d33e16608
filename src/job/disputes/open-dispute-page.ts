/*
 * Collects a message, a percentage and the kind of cashback, and opens a dispute with them about
 * the first pro's part in a job. The job is read through `openedJob`, and its first entry in
 * `homekeeper_jobs` supplies the id that the dispute refers to. On sending, `Steps` receives the
 * request together with a lookup for a dispute that is already open, and then the success page
 * replaces this one. Entered values are handed to `keepEntered` from the start.
 */
import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ConciergeApiService, type NewCleaningDispute } from '~/concierge/shared/concierge-api-service';
import { keepEntered } from '~/core/forms/keep-entered';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { ConciergeItem } from '~/models/concierge-item';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { jobWords, openedJob } from '../help/opened-job';

/** Asks the first pro of a job for a part of its cost. Parameters: `jobId`, `title`. */
@Component({
  selector: 'app-open-dispute-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    PrefetchDirective,
    RadioButtonComponent,
    TextComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './open-dispute-page.html',
  styles: `
    p {
      margin: 0;
    }
    .tip {
      display: flex;
      align-items: center;
      gap: 16px;
    }
    vesk-image {
      flex: none;
    }
  `,
})
export class OpenDisputePage {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly queries = inject(QueryClient);
  /**
   * One instance for the life of the page, so that repeated presses of the send button share it.
   */
  private readonly steps = new Steps();

  /**
   * The parameter wins if it is present. An empty title would be kept, because `??` replaces only
   * null and undefined.
   */
  protected readonly title = this.params.get<string>('title') ?? 'Open Dispute';
  protected readonly job = openedJob('job-issue');
  protected readonly jobWords = jobWords;
  protected readonly cashbackTypes = [
    { viewValue: 'Credit', value: 'credit' },
    { viewValue: 'Refund', value: 'refund' },
  ];
  protected readonly tips = [
    {
      image: 'assets/svg/split-money.svg',
      header: 'Try a partial resolution',
      text: 'Seeking "all" or "nothing" is often is rejected by the other party.',
    },
    {
      image: 'assets/svg/shake-hands.svg',
      header: 'Be polite',
      text: 'Parties will be more likely to accept your resolution.',
    },
  ];

  /**
   * The percentage is typed as text, and the validators compare it as a number: '1' and '100'
   * pass, '0' and '101' don't. The message must be more than spaces, which `required` alone would
   * accept. The cashback starts as null, so the customer has to choose rather than accept a
   * default.
   */
  protected readonly form = new FormGroup({
    message: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.notBlank],
    }),
    percentage: new FormControl('', [Validators.required, Validators.min(1), Validators.max(100)]),
    cashback: new FormControl<NewCleaningDispute['cashback_type'] | null>(null, Validators.required),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly send = this.submission.action(async () => {
    // `getRawValue` also includes disabled controls, so the values are complete even if the form
    // is disabled while sending.
    const { message, percentage, cashback } = this.form.getRawValue();
    // Only the first pro's part is disputed, also when several pros did the job.
    const proJob = this.job.data()?.homekeeper_jobs[0];
    // Stops before any request is made. The check on `cashback` also narrows its type, which still
    // allows null although the validator requires a choice.
    if (!proJob || !cashback) throw new Error('This job has no pro.');
    // Built once, so that the key below and the request describe the same dispute. The text '25'
    // becomes the number 25 here.
    const dispute = {
      homekeeper_job_id: proJob.id,
      cashback_type: cashback,
      percentage: Number(percentage),
      message,
    };
    // The key is the whole dispute as text, so changing the percentage from 25 to 30 makes another
    // key, while an unchanged retry has the same one. The last function looks for an open dispute
    // on this pro's part, whatever its amount or message.
    await this.steps.create<unknown>(
      JSON.stringify(dispute),
      () => this.conciergeApi.openDispute(dispute),
      () => this.findOpen(proJob.id),
    );
    // Runs only once the step above has succeeded. Replacing the form means that going back
    // doesn't lead to a dispute that was already sent.
    await this.panel.replacePage(this.params, 'success', {
      header: 'Dispute Opened',
      body: 'The pro must accept your dispute or reply within 3 days.',
      buttonText: 'Ok',
      buttonRoute: 'overview',
    });
  });

  constructor() {
    keepEntered(this.form);
  }

  /** The open dispute about a pro's part in a job. There is at most one. */
  private async findOpen(proJobId: number): Promise<ConciergeItem | undefined> {
    // Asks for items that are not marked done, so settled disputes don't count as open.
    const open = this.conciergeApi.getConciergeItems({ is_marked_done: false, per_page: 20 });
    const { rows } = await this.queries.fetch(open, 0);
    // Other kinds of items can be in the rows too. They are passed over because their metadata
    // doesn't carry this pro's id, and without a match the result is undefined.
    return rows.find(({ metadata }) => metadata.homekeeper_job_id === proJobId);
  }
}
