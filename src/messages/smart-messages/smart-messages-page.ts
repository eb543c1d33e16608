import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { nameOf } from '~/core/format/name-of';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { typedOn } from '~/core/forms/typed-on';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { AttachmentService, PHOTOS } from '~/core/media/attachment-service';
import { PickCancelled } from '~/core/media/file-picker-service';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { dial } from '~/schedule/shared/dial';
import { PageComponent } from '~/shell/page/page-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { Contacts } from '../contacts';
import { CommunicationService } from '../shared/communication-service';
import { MessageComponent } from '../shared/message-component';
import { Delivery } from '../thread/delivery';

/** Somebody who writes to a smart number: to the number for pros if the first name is "Pro". */
export interface ProxyUser {
  chatRoomKey: string;
  first_name: string;
  last_name: string;
  phoneNumber: string;
  data?: { assigned_to?: { id: number } | null };
}

/** The conversation with one phone on a single card, the newest message first. Parameter: `proxyUser`. */
@Component({
  selector: 'app-smart-messages-page',
  imports: [
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InitialsIconComponent,
    LoadErrorComponent,
    MessageComponent,
    PageComponent,
    SelectComponent,
    TextComponent,
    TextareaComponent,
  ],
  templateUrl: './smart-messages-page.html',
  styles: `
    .contact {
      display: grid;
      grid-template-columns: auto 1fr auto;
      align-items: center;
      gap: 10px;
      margin-block: 12px;
    }
    .messages {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 8px;
      margin-top: 12px;
    }
  `,
})
export class SmartMessagesPage {
  private readonly attachments = inject(AttachmentService);
  private readonly communication = inject(CommunicationService);
  private readonly util = inject(UtilService);
  private readonly contacts = new Contacts();
  private readonly delivery = new Delivery();

  private readonly user = inject(PageParams).get<ProxyUser>('proxyUser');
  private readonly roomKey = this.user?.chatRoomKey ?? '';
  protected readonly name = nameOf(this.user);
  protected readonly assigneeType = this.user?.first_name.toLowerCase() === 'pro' ? 'homekeeper' : 'address';

  protected readonly inbox = query(() =>
    this.user ? { ...this.communication.getProxySharedInbox(this.roomKey), age: 0 } : null,
  );
  protected readonly messages = computed(() => this.inbox.data()?.rows.toReversed());
  protected readonly choices = computed(() => this.contacts.assignees()[this.assigneeType]);
  protected readonly title = computed(() =>
    this.messages() ? translate('Messages With {name}', { name: this.name }) : '',
  );

  protected readonly error = signal(this.user ? '' : 'This record does not exist any more.');
  protected readonly text = new FormControl('', { nonNullable: true });
  protected readonly submission = new Submission(new FormGroup({ text: this.text }));
  protected readonly assignedTo = new FormControl(this.user?.data?.assigned_to?.id ?? null);

  constructor() {
    keepEntered(this.submission.form);
    const marking = effect(() => {
      const messages = this.messages();
      if (!messages || this.inbox.fetching()) return;
      marking.destroy();
      const keys = messages
        .filter(({ is_read, from_member }) => !is_read && from_member.type !== 'CustomerMember')
        .flatMap(({ chat_room_key }) => chat_room_key ?? []);
      if (keys.length) untracked(() => void this.attempt(() => this.communication.markMessagesAsRead(keys)));
    });
  }

  protected readonly send = () => this.attempt(() => this.sendWith([]));

  protected readonly attach = () =>
    this.attempt(async () => {
      const picture = await this.attachments.addAttachment('message', PHOTOS).catch((cause: unknown) => {
        if (cause instanceof PickCancelled) return null;
        throw new Error(PHOTOS.refusal, { cause });
      });
      if (picture) await this.sendWith([picture.url]);
    });

  protected call(): void {
    dial(this.user?.phoneNumber);
  }

  @Loading()
  protected async assign(id: number): Promise<void> {
    try {
      await this.communication.assignChat(this.roomKey, id, this.assigneeType);
      this.util.showSuccess('Chat assigned successfully');
    } catch (error) {
      this.util.showError(errorMessage(error));
    }
  }

  private async sendWith(files: string[]): Promise<void> {
    const message = { text: this.text.value, files };
    await this.delivery.send(message, {
      held: this.messages(),
      read: async () => (await this.communication.getProxySharedInbox(this.roomKey).fetch()).rows,
      send: () =>
        this.communication.sendSharedInboxMessage({ chat: { type: 'proxy', key: this.roomKey }, message }),
    });
    void this.inbox.refetch();
    this.text.setValue(typedOn(message.text, this.text.value));
  }

  private async attempt(work: () => Promise<void>): Promise<void> {
    this.error.set('');
    await work().catch((error: unknown) => this.error.set(errorMessage(error)));
  }
}
