import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { ChatParams } from '~/ai/shared/chat-opener';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { ItemCreation } from '../../shared/requests/item-creation';
import { keepEntered } from '~/core/forms/keep-entered';
import { WaitingFiles } from '../../shared/ticket/waiting-files';
import { WaitingFilesComponent } from '../../shared/ticket/waiting-files-component';
import { CONCIERGE_TASK } from '../../shared/tickets';
import { ownEmail } from '../own-email';
import { TaskExamplesComponent } from '../task-examples-component';
import { ReplyPromiseComponent } from '../ticket/reply-promise-component';

export interface ContactConciergeParams {
  title?: string;
  /** The type of the new item. */
  type?: string;
  /** Sent unchanged with the item. */
  metadata?: object;
  /** The next three tell what a task is for. */
  isAddingPro?: boolean;
  isAddingToDoList?: boolean;
  isWorkflow?: boolean;
}

/** Sends the team a task or a support request. The opener chooses type and wording: `ContactConciergeParams`. */
@Component({
  selector: 'app-contact-concierge-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    PageComponent,
    ReplyPromiseComponent,
    TaskExamplesComponent,
    TextComponent,
    TextareaComponent,
    TranslatePipe,
    WaitingFilesComponent,
  ],
  templateUrl: './contact-concierge-page.html',
  styleUrl: '../requests.scss',
})
export class ContactConciergePage {
  private readonly inPanel = inject(IN_PANEL);
  private readonly lifetime = inject(DestroyRef);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);
  private readonly creation = new ItemCreation();

  protected readonly opened = this.params.all() as ContactConciergeParams;
  protected readonly type = this.opened.type ?? 'support.other';
  protected readonly isTask = this.type === CONCIERGE_TASK;
  protected readonly otherAdvice =
    this.type === 'support.other' && this.opened.title !== 'Booking Question'
      ? '"Other" is good if none of the other categories work.'
      : '';
  protected readonly messageLabel = this.getTaskDescriptionText();

  protected readonly addingEmailCC = signal(false);
  protected readonly form = new FormGroup({
    subject: new FormControl(this.firstSubject(), {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.notBlank],
    }),
    message: new FormControl('', { nonNullable: true, validators: this.isTask ? [] : Validators.required }),
    email: new FormControl('', { nonNullable: true }),
  });
  protected readonly submission = new Submission(this.form);
  protected readonly files = new WaitingFiles(this.submission.error);

  private readonly email = ownEmail();
  protected readonly error = computed(() => {
    const unread = this.isTask ? null : this.email.error();
    return this.submission.error() || (unread ? errorMessage(unread) : '');
  });

  protected readonly send = this.submission.action(async () => {
    const { subject, message, email } = this.form.getRawValue();
    const { id } = await this.creation.send({
      type: this.type,
      data: {
        subject,
        body: message,
        emails: this.addingEmailCC() ? [email] : [],
        attachments: this.files.keys(),
      },
      ...(this.opened.metadata && { metadata: this.opened.metadata }),
    });
    // Forgets the input: the next request starts empty.
    this.params.set({ entered: undefined, files: undefined });
    this.util.showSuccess(this.isTask ? 'Task Created' : 'Message Sent');
    if (!this.lifetime.destroyed) await (this.isTask ? this.leave() : this.openChat(id));
  });

  constructor() {
    keepEntered(this.form);
    if (this.form.controls.email.value) this.addEmailCC();
  }

  protected addEmailCC(): void {
    this.form.controls.email.setValidators([Validators.required, CustomValidators.validateEmail]);
    this.form.controls.email.updateValueAndValidity();
    this.addingEmailCC.set(true);
  }

  protected removeEmailCC(): void {
    this.form.controls.email.clearValidators();
    this.form.controls.email.reset();
    this.addingEmailCC.set(false);
  }

  private async leave(): Promise<void> {
    if (!this.inPanel()) await this.navCtrl.navigateRoot('overview');
    else if (this.panel.canClose) this.panel.closeRightSidePanel();
    else await this.panel.leavePage(this.params);
  }

  /** Each support request is a conversation of the chat. */
  private async openChat(sessionId: number): Promise<void> {
    const values = { sessionId } satisfies ChatParams;
    if (this.inPanel()) await this.navCtrl.navigateForward('chat', values);
    else await this.navCtrl.navigateRoot('chat', values);
    this.panel.closeRightSidePanel();
  }

  private firstSubject(): string {
    if (this.opened.isAddingPro) return translate('Add New Pro(s)');
    return this.opened.isAddingToDoList ? translate('Add Checklist') : '';
  }

  private getTaskDescriptionText(): string {
    if (this.opened.isAddingToDoList) return 'Current checklist and instructions';
    if (this.opened.isAddingPro) return 'Detail about the pro(s)';
    return this.isTask ? 'Task description (optional)' : 'Message';
  }
}
