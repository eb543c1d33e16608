import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { PastJobsService } from '~/job-history/shared/past-jobs-service';
import { ComingJobs } from '~/schedule/shared/coming-jobs';
import { jobPath } from '~/schedule/shared/job-path';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { openedJob } from '../help/opened-job';

/** In cents. */
const CREDIT = 1000;

/**
 * Reports that a pro never came. The opener checks whether it is too early for that. Parameters: `jobId`, `hkId`;
 * `proName`, without which the page waits for the job.
 */
@Component({
  selector: 'app-pro-did-not-show-up-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    PrefetchDirective,
    TranslatePipe,
  ],
  template: `
    <app-page title="Pro Did Not Show Up" noLogo>
      @if (proName() || job.data()) {
        @let name = proName();
        <form class="fields" [veskForm]="submission">
          <p class="text-center">
            {{
              'Oh no! Please confirm that {name} did not clean at all and should not be paid for this cleaning.'
                | translate: { name }
            }}
          </p>
          <vesk-card>
            <vesk-checkbox label="Add $10 credit to my account" [form]="form.controls.getCredit" />
            <!-- A block is for all properties of the account, so group managers are not asked. -->
            @if (!viewer.isMember()) {
              <vesk-checkbox
                [label]="'Block Pro {name}' | translate: { name }"
                [form]="form.controls.blockPro"
                (checkedChange)="noteKeptJobs($event === true)"
              />
              <p class="helper-inline" role="status">{{ keptJobs() }}</p>
            }
          </vesk-card>
          <vesk-error-message [text]="submission.error()" />
          <div class="form-buttons">
            <vesk-button class="secondary" type="button" text="Go Back" [action]="goBack" />
            <vesk-button class="primary" text="Confirm" prefetch="success" [action]="submit" />
          </div>
        </form>
      } @else {
        <vesk-load-error [query]="job" />
      }
    </app-page>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class ProDidNotShowUpPage {
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly pastJobs = inject(PastJobsService);
  private readonly client = inject(ClientService);
  private readonly comingJobs = inject(ComingJobs);
  private readonly wayToSchedule = inject(WayToSchedule);
  protected readonly viewer = inject(Viewer);

  private readonly hkId = Number(this.params.get('hkId'));
  protected readonly job = openedJob('job-issue');
  protected readonly proName = computed(
    () =>
      this.params.get<string>('proName') ??
      this.job.data()?.lastHks.find(({ id }) => id === this.hkId)?.firstName ??
      '',
  );

  protected readonly form = new FormGroup({
    getCredit: new FormControl(true, { nonNullable: true }),
    blockPro: new FormControl(false, { nonNullable: true }),
  });
  protected readonly submission = new Submission(this.form);

  /** Names the pro's jobs that stay in spite of a block. */
  protected readonly keptJobs = signal('');

  protected async noteKeptJobs(isBlocked: boolean): Promise<void> {
    const kept = isBlocked ? await this.comingJobs.keptBy({ id: this.hkId, name: this.proName() }) : '';
    this.keptJobs.set(this.form.controls.blockPro.value ? kept : '');
  }

  /** Like the browser's Back, which asks first if something would be lost. */
  protected readonly goBack = () => history.back();

  protected readonly submit = this.submission.action(async () => {
    const { getCredit, blockPro } = this.form.getRawValue();
    await this.pastJobs.markNoShow({
      homekeeper_ids: blockPro ? [this.hkId] : [],
      add_credit: getCredit,
      job_id: Number(this.params.get('jobId')),
      amount: getCredit ? CREDIT : 0,
      performances: [{ performance: 'no_show', homekeeper_id: this.hkId }],
    });
    const { job, homekeepers } = this.job.data() ?? {};
    const properties = await this.client.getAddresses().catch(() => null);
    // No new pro is needed if another pro has come, or if the property is gone.
    const isSettled =
      homekeepers?.some(({ id }) => id !== this.hkId) ||
      (job && properties?.every(({ id }) => id !== job.address_id));
    await this.panel.replacePage(this.params, 'success', {
      header: 'No Show Reported',
      body: isSettled
        ? translate('You will not be billed for {name}.', { name: this.proName() })
        : "You will not be billed for this and can request a substitute in the next page if you'd like.  Thanks for your patience.",
      buttonText: 'Ok',
      ...(job
        ? { returnTo: jobPath({ id: job.id, addressId: job.address_id }) }
        : { buttonRoute: this.wayToSchedule.path() }),
    });
  });
}
