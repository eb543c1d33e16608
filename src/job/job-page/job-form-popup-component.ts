import { Component, computed, inject, input, signal } from '@angular/core';
import { ListChange } from '~/checklists/shared/list-change';
import { NO_LIST, getAllToDoListItems } from '~/checklists/shared/list-choices';
import { ToDosProvider } from '~/checklists/shared/to-dos-provider';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { Loading } from '~/core/loading/loading';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { IntegrationsService } from '~/integrations/shared/integrations-service';
import type { BookingDetails } from '~/models/booking-details';
import type { Pro } from '~/models/pro';
import { ProsService } from '~/pros/shared/pros-service';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { ScheduleWrites } from '~/schedule/shared/schedule-writes';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { FormPopupComponent } from '~/ui-kit/elements/form-popup/form-popup-component';
import { idsOf, storedBooking } from '../page-booking';
import { saveTextNote, textNotes } from '~/schedule/shared/text-note';
import { ChangeProPopupComponent } from './change-pro-popup-component';
import type { JobCustomFieldRow } from './job-facts';

/**
 * Which dialog is open, and the values with which it opened. A new read of the booking does not replace what was
 * entered.
 */
type Editor =
  | { kind: 'note'; text: string }
  | { kind: 'checklist'; id: number }
  | { kind: 'field'; field: JobCustomFieldRow }
  | { kind: 'pro'; privatePros: Pro[] };

/** The four small dialogs of the job page. Each closes once its value is saved. */
@Component({
  selector: 'vesk-job-form-popup',
  imports: [ChangeProPopupComponent, FormPopupComponent],
  templateUrl: './job-form-popup-component.html',
})
export class JobFormPopupComponent {
  private readonly integrations = inject(IntegrationsService);
  private readonly listChange = inject(ListChange);
  private readonly panel = inject(RightSidePanelService);
  private readonly pros = inject(ProsService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly toDos = inject(ToDosProvider);
  private readonly util = inject(UtilService);
  private readonly writes = inject(ScheduleWrites);

  readonly booking = input.required<BookingDetails>();

  private readonly ids = computed(() => idsOf(this.booking()));
  private readonly checklists = query(() => this.toDos.allLists);

  protected readonly editor = signal<Editor | null>(null);
  protected readonly checklistItems = computed(() =>
    getAllToDoListItems(this.checklists.data() ?? [], "Don't Use Checklists"),
  );

  /** The note as it was saved here. The page may not have read it yet. */
  private writtenNote?: string;

  protected readonly onNoteSave = pressAction(async (text: string | null) => {
    const editor = this.editor();
    if (editor?.kind !== 'note') return;
    const { booking, booking_notes } = await this.storedBooking();
    const [note] = textNotes(booking_notes);
    const before = note && note.text === this.writtenNote ? note.text : editor.text;
    this.writtenNote = text?.trim() ? text : '';
    await saveTextNote(this.writes, booking.id, note, { before, entered: this.writtenNote });
    this.close();
  });

  protected readonly onChecklistSave = pressAction(async (id: number) => {
    const editor = this.editor();
    if (editor?.kind === 'checklist' && editor.id === id) return this.close();
    const { jobId } = this.ids();
    return this.listChange.guard([jobId], async () => {
      await this.toDos.assignListToJob([jobId], id || null);
      this.close();
    });
  });

  protected readonly onCustomFieldSave = pressAction(async (value: string | null) => {
    const editor = this.editor();
    if (editor?.kind !== 'field') return;
    const { key } = editor.field;
    const definitions = await this.queries.fetch(this.integrations.customFields('Booking'));
    if (!definitions.some(({ field_key }) => field_key === key)) {
      return this.util.showError('Custom field definition not found');
    }
    const { booking, custom_fields: stored } = await this.storedBooking();
    const custom_fields = { ...stored, [key]: value ?? '' };
    await this.integrations.updateCustomFieldValues({ custom_fields }, 'Job', { id: booking.id });
    this.close();
    this.util.showSuccess('Custom field updated');
  }, 5000);

  readonly openChecklistPopup = pressAction(async () => {
    if (!this.checklists.data()) await this.queries.fetch(this.toDos.allLists);
    this.editor.set({ kind: 'checklist', id: this.booking().booking.task_list?.id ?? NO_LIST });
  });

  readonly goToChangePro = pressAction(() => this.openProChoice());

  openNotePopup(): void {
    this.editor.set({ kind: 'note', text: textNotes(this.booking().booking_notes)[0]?.text ?? '' });
  }

  editCustomFieldValue(field: JobCustomFieldRow): void {
    this.editor.set({ kind: 'field', field });
  }

  protected close(): void {
    this.editor.set(null);
  }

  @Loading({ bar: true })
  private async openProChoice(): Promise<void> {
    const privatePros = await this.queries.fetch(this.pros.assignable);
    if (privatePros.length) this.editor.set({ kind: 'pro', privatePros });
    else await this.panel.navigateTo('why-add-private-pros', { ...this.ids() });
  }

  private storedBooking(): Promise<BookingDetails> {
    return storedBooking(this.queries, this.schedule, this.ids().bookingId);
  }
}
