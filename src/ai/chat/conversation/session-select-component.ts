import { Component, computed, inject, input, signal } from '@angular/core';
import { ConciergeApiService } from '~/concierge/shared/concierge-api-service';
import { errorMessage } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import type { ChatConversation } from './chat-conversation';
import { sessionItems } from './session-items';

/** Chooses among the chats, renames and deletes them. */
@Component({
  selector: 'app-session-select',
  imports: [HeaderSelectComponent],
  template: `
    <vesk-header-select
      placeholder="New Chat"
      richItems
      showItemActions
      editable
      [items]="items()"
      [selectedValue]="conversation().currentSessionId() ?? 0"
      [isEditing]="editingSubject()"
      [editingValue]="editingSubjectValue()"
      (optionChange)="conversation().selectSession($event)"
      (editItem)="startEditingSubject($event.value, $event.viewValue)"
      (deleteItem)="deleteSession($event.value)"
      (editingValueChange)="editingSubjectValue.set($event)"
      (editSave)="saveSubject($event)"
      (editCancel)="editedId.set(null)"
    />
  `,
  styles: `
    :host {
      display: flex;
      min-width: 0;
    }
    vesk-header-select {
      min-width: 0;
      max-width: 100%;
    }
  `,
})
export class SessionSelectComponent {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly confirmService = inject(ConfirmService);
  private readonly util = inject(UtilService);

  readonly conversation = input.required<ChatConversation>();

  protected readonly items = computed(() => sessionItems(this.conversation().sessions()));
  protected readonly editedId = signal<number | null>(null);
  protected readonly editingSubject = computed(
    () => this.editedId() === this.conversation().currentSession()?.id,
  );
  protected readonly editingSubjectValue = signal('');
  private isSaving = false;

  protected startEditingSubject(id: number, title: string): void {
    if (id !== this.conversation().currentSessionId()) this.conversation().show(id);
    this.editingSubjectValue.set(title);
    this.editedId.set(id);
  }

  protected async saveSubject(typed: string): Promise<void> {
    if (this.isSaving) return;
    const conversation = this.conversation();
    const session = conversation.sessions().find(({ id }) => id === this.editedId());
    const subject = typed.trim();
    if (!session || !subject || subject === session.title) return this.editedId.set(null);
    this.isSaving = true;
    try {
      await this.conciergeApi.updateConciergeItemSubject(session.id, subject);
      await conversation.sessionList.refetch();
      if (this.editedId() === session.id) this.editedId.set(null);
      this.util.showSuccess('Subject updated');
    } catch (error) {
      this.util.showError(errorMessage(error, 'Failed to update subject'));
    } finally {
      this.isSaving = false;
    }
  }

  protected async deleteSession(id: number): Promise<void> {
    const isConfirmed = await this.confirmService.confirm({
      title: 'Delete Support Request',
      body: 'Are you sure you want to delete this support request? This action cannot be undone.',
      confirmText: 'Delete',
      isDestructive: true,
    });
    if (!isConfirmed) return;
    try {
      await this.close(id);
      this.util.showSuccess('Support request deleted');
    } catch (error) {
      this.util.showError(errorMessage(error, 'Failed to delete support request'));
    }
  }

  /** Asks, then deletes the shown chat. For pages with a button of their own. */
  async closeCurrentSupportRequest(): Promise<void> {
    const session = this.conversation().currentSession();
    this.editedId.set(null);
    if (!session) return;
    const isDeleted = await this.confirmService.confirm({
      title: 'Delete Chat?',
      body: 'Are you sure you want to delete this chat?',
      backText: 'Go Back',
      confirmText: 'Delete',
      isDestructive: true,
      confirmAction: () => this.close(session.id),
    });
    if (isDeleted) this.util.showSuccess('Chat deleted');
  }

  private async close(id: number): Promise<void> {
    const conversation = this.conversation();
    await this.conciergeApi.closeSupportRequest(id);
    await conversation.sessionList.refetch();
    if (conversation.currentSessionId() !== id) return;
    const next = conversation.sessions().find((session) => session.isOwn && session.id !== id);
    if (next) conversation.selectSession(next.id);
    else conversation.createNewSession();
  }
}
