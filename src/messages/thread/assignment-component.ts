import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { ChatRoom } from '~/models/chat-room';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import type { Assignees } from '../parties';
import { CommunicationService } from '../shared/communication-service';
import type { ThreadFrame } from './thread-entries';

/** Says to which pro or property the texts of a phone belong, and lets the person change that. */
@Component({
  selector: 'app-assignment',
  imports: [
    ButtonComponent,
    FormsModule,
    HeaderSelectComponent,
    SelectComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './assignment-component.html',
  styleUrl: './assignment-component.scss',
  host: { '[class]': 'frame()' },
})
export class AssignmentComponent {
  private readonly communication = inject(CommunicationService);
  private readonly util = inject(UtilService);

  readonly room = input.required<Pick<ChatRoom, 'key' | 'data'>>();
  readonly assignees = input.required<Assignees>();
  readonly frame = input.required<ThreadFrame>();

  private readonly key = computed(() => this.room().key);

  protected readonly isForPro = computed(() => {
    const type = this.room().data.number_type;
    return type ? type === 'homekeeper' : this.frame() === 'pane';
  });
  protected readonly choices = computed(() => this.assignees()[this.isForPro() ? 'homekeeper' : 'address']);
  /** The assigned pro or property, if it still exists. The name is empty until the choices are read. */
  protected readonly assigned = computed(() => {
    const assignee = this.room().data.assigned_to;
    if (!assignee?.id) return null;
    const choices = this.assignees()[assignee.type] ?? [];
    const choice = choices.find(({ value }) => value === assignee.id);
    return choice || !choices.length ? { id: assignee.id, name: choice?.viewValue ?? '' } : null;
  });

  // Closes the choice when another room is shown.
  protected readonly isOpen = linkedSignal({ source: this.key, computation: () => false });
  protected readonly chosen = linkedSignal<string, number | null>({
    source: this.key,
    computation: () => null,
  });

  protected open(): void {
    const first = this.frame() === 'pane' ? this.choices()[0]?.value : undefined;
    this.chosen.set(this.assigned()?.id ?? first ?? null);
    this.isOpen.set(true);
  }

  protected readonly save = () => this.assign();

  @Loading()
  private async assign(): Promise<void> {
    const id = this.chosen();
    if (id === null) return;
    try {
      await this.communication.assignChat(this.key(), id, this.isForPro() ? 'homekeeper' : 'address');
      this.isOpen.set(false);
      this.util.showSuccess(
        this.frame() === 'pane' ? 'Assignment saved successfully' : 'Chat assigned successfully',
      );
    } catch (error) {
      this.util.showError(errorMessage(error, 'Failed to save assignment'));
    }
  }
}
