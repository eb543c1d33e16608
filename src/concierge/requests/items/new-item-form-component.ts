import { Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { Loading } from '~/core/loading/loading';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { ItemCreation } from '../../shared/requests/item-creation';
import { keepEntered } from '~/core/forms/keep-entered';
import { WaitingFiles } from '../../shared/ticket/waiting-files';
import { WaitingFilesComponent } from '../../shared/ticket/waiting-files-component';
import { CONCIERGE_TASK } from '../../shared/tickets';
import { titleOfType } from '../item-words';
import { TaskExamplesComponent } from '../task-examples-component';
import { ReplyPromiseComponent } from '../ticket/reply-promise-component';
import type { RequestJob } from './request-job';

/** The form of a new action or support request. */
@Component({
  selector: 'app-new-item-form',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    ReplyPromiseComponent,
    TaskExamplesComponent,
    TextComponent,
    TextareaComponent,
    TranslatePipe,
    WaitingFilesComponent,
  ],
  template: `
    <form class="fields" [veskForm]="submission" [alsoChanged]="files.all().length > 0">
      @if (isAction()) {
        <app-task-examples>
          {{ 'Concierge Actions are where you can specify anything you need from VESK.' | translate }}
        </app-task-examples>
      } @else {
        <h2 class="title-inline">{{ header() | translate }}</h2>
      }
      @if (type() === 'support.how_to') {
        <app-reply-promise [type]="type()" />
      }
      <vesk-card>
        <div class="fields">
          <vesk-textarea
            isName
            icon="assets/svg/checkbox-outline.svg"
            errorMessage="Please enter a subject"
            [label]="isAction() ? 'Title' : 'Subject'"
            [form]="form.controls.subject"
          />
          <vesk-textarea
            label="Description"
            icon="assets/svg/create-outline.svg"
            [form]="form.controls.body"
          />
          <app-waiting-files [files]="files" />
          <vesk-text class="link" actionBody="Add Attachment" (action)="files.replace()" />
        </div>
      </vesk-card>
      <vesk-button class="primary" text="Send to Concierge" [action]="save" />
      <vesk-error-message [text]="submission.error()" />
    </form>
  `,
  styleUrl: '../requests.scss',
})
export class NewItemFormComponent {
  private readonly lifetime = inject(DestroyRef);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);
  private readonly creation = new ItemCreation();

  readonly type = input.required<string>();
  readonly job = input<RequestJob>();
  readonly saved = output();

  protected readonly isAction = computed(() => this.type() === CONCIERGE_TASK);
  protected readonly header = computed(() => titleOfType(this.type()));

  protected readonly form = new FormGroup({
    subject: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.notBlank],
    }),
    body: new FormControl('', { nonNullable: true }),
  });
  protected readonly submission = new Submission(this.form);
  protected readonly files = new WaitingFiles(this.submission.error);
  protected readonly save = this.submission.action(() => this.saveItem());

  constructor() {
    keepEntered(this.form);
  }

  @Loading()
  private async saveItem(): Promise<void> {
    const job = this.job();
    await this.creation.send({
      data: { ...this.form.getRawValue(), attachments: this.files.keys(), emails: [] },
      type: this.type(),
      ...(job && { metadata: job }),
    });
    // Forgets the input: the next item starts empty.
    this.params.set({ entered: undefined, files: undefined });
    this.util.showSuccess(this.isAction() ? 'Action added' : 'Support requested');
    if (!this.lifetime.destroyed) this.saved.emit();
  }
}
