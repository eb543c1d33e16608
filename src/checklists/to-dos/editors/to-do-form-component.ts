import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { uniqueFieldId } from '~/ui-kit/elements/form-field/unique-field-id';
import { WindowService } from '~/core/window/window-service';
import type { ToDo } from '~/models/to-do-card';
import { AutoCompleteComponent } from '~/ui-kit/elements/auto-complete/auto-complete-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { PillButtonComponent } from '~/ui-kit/layout/pill-button/pill-button-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { captionOf } from '../../card-items';
import { TO_DO_SUGGESTIONS } from '../../to-do-suggestions';
import type { ListEditing } from '../editing/list-editing';
import { type ToDoDraft, fieldForm } from '../editing/to-do-draft';
import { SuggestionLinksComponent } from '../suggestion-links-component';
import { getTaskSuggestionsForCard } from '../suggestions';
import { CustomFieldsComponent } from './custom-fields-component';
import { EditorFrameComponent } from './editor-frame-component';
import { InventoryEntryComponent } from './inventory-entry-component';
import { NewPhotosComponent } from './new-photos-component';

/** The form of a to-do, new or stored. */
@Component({
  selector: 'app-to-do-form',
  imports: [
    AutoCompleteComponent,
    CustomFieldsComponent,
    EditorFrameComponent,
    ImageComponent,
    InventoryEntryComponent,
    NewPhotosComponent,
    PillButtonComponent,
    SmallButtonComponent,
    SuggestionLinksComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './to-do-form-component.html',
  styleUrl: './to-do-form-component.scss',
})
export class ToDoFormComponent {
  private readonly window = inject(WindowService);

  readonly draft = input.required<ToDoDraft>();
  /** The stored to-do; null for a new one. */
  readonly toDo = input<ToDo | null>(null);
  readonly cardName = input.required<string>();
  readonly editing = input.required<ListEditing>();

  protected readonly titleId = uniqueFieldId();
  protected readonly toDoAutoComplete = TO_DO_SUGGESTIONS;
  protected readonly captionOf = captionOf;

  private readonly drawn = computed(() => getTaskSuggestionsForCard(this.cardName()));
  protected readonly suggestions = computed(() => this.drawn().slice(0, this.window.isDesktopRes ? 3 : 2));
  protected readonly savedPhotos = computed(() =>
    (this.toDo()?.photo_notes ?? []).filter(({ id }) => !this.draft().photos.holds(id)),
  );

  protected save(): Promise<void> {
    const { toDos } = this.editing();
    return this.toDo() ? toDos.saveAndExitEditMode(this.draft()) : toDos.saveNewToDo(this.draft());
  }

  protected async pressEnter(event: Event): Promise<void> {
    // Ignores Enter if it chooses a suggestion, or a word of an input method.
    if (event.defaultPrevented || (event as KeyboardEvent).isComposing) return;
    await (this.toDo() ? this.editing().toDos.saveTitle(this.draft()) : this.save());
  }

  protected applyTaskSuggestion(title: string): Promise<void> {
    this.draft().form.controls.title.setValue(title);
    return this.save();
  }

  protected addCustomField(): void {
    this.draft().form.controls.fields.push(fieldForm());
  }

  protected addPhotos(): Promise<void> {
    return this.editing().photos.pick(this.draft().photos);
  }
}
