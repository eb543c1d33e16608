import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ItemCreation } from '~/concierge/shared/requests/item-creation';
import { keepEntered } from '~/core/forms/keep-entered';
import { QueryClient } from '~/core/data/query-client';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { JOB_ISSUE, aboutJob } from '../shared/help/job-issue-rules';

const QUESTIONS = [
  { key: 'detail', label: 'What did your Pro damage?', icon: 'alert-circle' },
  { key: 'how', label: 'How did your Pro damage it?', icon: 'information-circle' },
  { key: 'link', label: 'Link to replacement item or estimate:', icon: 'link' },
  { key: 'seeking', label: 'How much are you seeking from the pro?', icon: 'cash' },
] as const;

const answer = () =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, CustomValidators.notBlank] });

/** Asks the concierge to claim money from a pro who has damaged something. Parameter: `jobId`, if the job is known. */
@Component({
  selector: 'app-damage-claim-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    PageComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  template: `
    <app-page title="Damage Claim" canGoBack>
      <form class="fields" [veskForm]="submission">
        <h3 class="header-inline">{{ 'Sorry that something was damaged' | translate }}</h3>
        <p>{{ 'Tell us what happened, and our Concierge will take it up with the pro.' | translate }}</p>
        <vesk-card>
          <div class="fields">
            @for (question of questions; track question) {
              <vesk-textarea
                errorMessage="Please answer this question."
                [label]="question.label"
                [icon]="'assets/svg/' + question.icon + '.svg'"
                [form]="form.controls[question.key]"
              />
            }
          </div>
        </vesk-card>
        <vesk-error-message [text]="submission.error()" />
        <vesk-button class="primary" text="Submit Claim" [action]="submit" />
      </form>
    </app-page>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class DamageClaimPage {
  private readonly creation = new ItemCreation();
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly util = inject(UtilService);

  protected readonly questions = QUESTIONS;
  protected readonly form = new FormGroup({
    detail: answer(),
    how: answer(),
    link: answer(),
    seeking: answer(),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly submit = this.submission.action(async () => {
    const body = QUESTIONS.map(({ key, label }) => `${label}\n${this.form.controls[key].value}`).join('\n\n');
    const jobId = this.params.get<number>('jobId');
    const job = jobId ? await this.queries.fetch(this.schedule.jobDetail(jobId)) : null;
    const { id } = await this.creation.send({
      type: JOB_ISSUE,
      data: { subject: 'Damage Claim', body, attachments: [], emails: [] },
      ...(job && { metadata: aboutJob(job) }),
    });
    this.util.showSuccess('Damage Claim Submitted');
    await this.panel.replacePage(this.params, `concierge-message/${id}`);
  });

  constructor() {
    keepEntered(this.form);
  }
}
