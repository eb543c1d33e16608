import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import {
  getToDoIcon,
  getToDoTooltip,
  isInspection,
  photosOf,
  shownMark,
  valueText,
} from '~/checklists/shared/job-to-dos';
import { MediaFactsComponent } from '~/checklists/shared/media-facts-component';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { JobToDo, JobToDoRoom, ToDoOption } from '~/models/job-to-do-room';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import type { ChecklistCorrections } from './checklist-corrections';
import { FieldEditorComponent } from './field-editor-component';

/** A room of a job's checklist: `<app-checklist-room [room]="room" />`. Set `corrections` to let people change it. */
@Component({
  selector: 'app-checklist-room',
  imports: [
    CardComponent,
    FieldEditorComponent,
    ImageComponent,
    MediaFactsComponent,
    NgTemplateOutlet,
    PhotoNoteComponent,
    TranslatePipe,
  ],
  templateUrl: './checklist-room-component.html',
  styleUrl: './checklist-room-component.scss',
  host: { role: 'group', '[attr.aria-label]': 'room().name' },
})
export class ChecklistRoomComponent {
  readonly room = input.required<JobToDoRoom>();
  readonly corrections = input<ChecklistCorrections>();
  /**
   * "corrected" shows the customer's marks and entries, or the pro's if the customer has none. "pro" shows the pro's.
   */
  readonly entries = input<'corrected' | 'pro'>('corrected');

  protected readonly rows = computed(() =>
    this.room().todos.map((toDo) => {
      const mark = this.entries() === 'pro' ? toDo.performance : shownMark(toDo);
      return {
        toDo,
        mark: isInspection(toDo) ? null : { icon: getToDoIcon(mark), tooltip: getToDoTooltip(mark) },
        fields: (toDo.options ?? []).map((option) => this.fieldOf(toDo, option)),
      };
    }),
  );

  private fieldOf(toDo: JobToDo, option: ToDoOption) {
    const shown = this.entries() === 'pro' ? { ...option, customer_value: null } : option;
    const type = option.value_type ?? '';
    return {
      option,
      label: option.notes ? `${option.name}: ${option.notes}` : option.name,
      hasValueRow: type !== 'photo' && type !== 'photos',
      value: valueText(shown),
      photos: type.includes('photo') ? photosOf(shown) : null,
      save: async (value: string) => this.corrections()?.saveOptionEdit(toDo, option, value),
    };
  }
}
