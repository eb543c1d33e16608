import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ItemCreation } from '~/concierge/shared/requests/item-creation';
import { keepEntered } from '~/core/forms/keep-entered';
import { WaitingFiles } from '~/concierge/shared/ticket/waiting-files';
import { WaitingFilesComponent } from '~/concierge/shared/ticket/waiting-files-component';
import { CONCIERGE_TASK } from '~/concierge/shared/tickets';
import { Steps } from '~/core/data/steps';
import { FormDirective } from '~/core/forms/form-directive';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { leaveWhen } from '~/shell/panel/leave-when';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';
import type { StepName } from '../shared/onboarding-flow';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { GOALS_PAGE, stepHost } from '../shared/steps/step-host';
import { TASK_SUBJECTS, UPLOADS } from './uploads';

/** Gives a part of the setup to the concierge, as files with a note. Parameters: `CreateConciergeActionParams`. */
@Component({
  selector: 'app-create-concierge-action-onboarding',
  imports: [
    ButtonComponent,
    ChoiceCardComponent,
    FormDirective,
    StepFrameComponent,
    TextareaComponent,
    TranslatePipe,
    WaitingFilesComponent,
  ],
  template: `
    <app-step-frame step="createConciergeAction" title="Upload" [titleInPanel]="upload?.title">
      @if (upload) {
        <form class="fields" veskForm [alsoChanged]="files.all().length > 0">
          <vesk-choice-card
            image="assets/img/csv.svg"
            [name]="upload.header | translate"
            (chosen)="addAttachment()"
          >
            {{ 'We can handle one or multiple files of any type.' | translate }}
          </vesk-choice-card>
          <app-waiting-files [files]="files" />
          <vesk-textarea
            label="Notes for Concierge (optional)"
            icon="assets/svg/create.svg"
            [form]="itemForm.controls.body"
          />
          <vesk-button class="primary full-width" [text]="upload.buttonText" [action]="saveItem" />
        </form>
      }
    </app-step-frame>
  `,
})
export class CreateConciergeActionOnboardingComponent {
  private readonly host = stepHost();
  private readonly util = inject(UtilService);
  private readonly creation = new ItemCreation();
  private readonly steps = new Steps();

  private readonly params = inject(PageParams);
  protected readonly upload = UPLOADS.find(({ flow }) => flow === this.params.get('flow'));

  protected readonly itemForm = new FormGroup({ body: new FormControl('', { nonNullable: true }) });
  private readonly refusal = signal('');
  protected readonly files = new WaitingFiles(this.refusal);

  protected readonly saveItem = pressAction(async () => {
    if (!this.upload) return;
    const { flow } = this.upload;
    const data = {
      subject: TASK_SUBJECTS[flow],
      ...this.itemForm.getRawValue(),
      attachments: this.files.keys(),
      emails: [],
    };
    await this.steps.runFor('task', data, () => this.creation.send({ type: CONCIERGE_TASK, data }));
    await this.host.finish(flow, 'Action added', this.params.get<StepName>('unfinished'));
  });

  constructor() {
    keepEntered(this.itemForm);
    leaveWhen(() => !this.upload, GOALS_PAGE);
  }

  protected async addAttachment(): Promise<void> {
    await this.files.add();
    if (this.refusal()) this.util.showError(this.refusal(), 10_000);
  }
}
