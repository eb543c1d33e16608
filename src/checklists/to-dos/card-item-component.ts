import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { ToDo, ToDoCard } from '~/models/to-do-card';
import { DragHandleDirective } from '~/ui-kit/layout/drag-drop/drag-handle-directive';
import { MarkdownComponent } from '~/ui-kit/layout/markdown/markdown-component';
import { type CardItem, captionOf } from '../card-items';
import type { ListEditing } from './editing/list-editing';
import { TextEditorComponent } from './editors/text-editor-component';
import { ToDoFormComponent } from './editors/to-do-form-component';
import { previewsOf } from './to-do-previews';

/** A to-do, text or photo of a card: its row, or its editor. Lists have hundreds, so a row is plain HTML. */
@Component({
  selector: 'app-card-item',
  imports: [DragHandleDirective, MarkdownComponent, TextEditorComponent, ToDoFormComponent, TranslatePipe],
  templateUrl: './card-item-component.html',
  styleUrl: './card-item-component.scss',
})
export class CardItemComponent {
  readonly card = input.required<ToDoCard>();
  readonly item = input.required<CardItem>();
  readonly editing = input.required<ListEditing>();

  protected readonly isBeingAdded = computed(() => this.editing().isBeingAdded(this.card().id, this.item()));

  protected readonly toDoDraft = computed(() => {
    const { type, id } = this.item();
    return type === 'task' ? this.editing().toDos.edited.get(id) : undefined;
  });
  protected readonly textDraft = computed(() => {
    const { type, id } = this.item();
    return type === 'task' ? undefined : this.editing()[type === 'note' ? 'texts' : 'photos'].edited.get(id);
  });

  /** The to-do of the row. While a save is under way, it shows what the person has written. */
  protected readonly toDo = computed<ToDo | null>(() => {
    const item = this.item();
    if (item.type !== 'task') return null;
    const draft = this.toDoDraft();
    if (!draft?.isSaving() || draft.isOpen()) return item.record;
    const { title, note, isImportant } = draft.entry();
    return { ...item.record, title, note: note.trim(), is_important: isImportant };
  });
  protected readonly previews = computed(() => {
    const toDo = this.toDo();
    return toDo ? previewsOf(toDo) : [];
  });
  protected readonly isSaved = computed(() => this.editing().toDos.savedToDoId() === this.item().id);
  protected readonly captionOf = captionOf;

  protected edit(): void {
    this.editing().edit(this.card().id, this.item());
  }
}
