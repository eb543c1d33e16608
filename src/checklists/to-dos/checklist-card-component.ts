import {
  Component,
  type ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import type { ToDoCard } from '~/models/to-do-card';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { DragDropItemDirective } from '~/ui-kit/layout/drag-drop/drag-drop-item-directive';
import { DragDropListComponent } from '~/ui-kit/layout/drag-drop/drag-drop-list-component';
import { DropDownMenuComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-component';
import { DropDownMenuItemComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-item-component';
import { PillButtonComponent } from '~/ui-kit/layout/pill-button/pill-button-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { type CardItem, itemsOf } from '../card-items';
import { CardItemComponent } from './card-item-component';
import type { ListEditing } from './editing/list-editing';
import { EditorFrameComponent } from './editors/editor-frame-component';
import { NewPhotosComponent } from './editors/new-photos-component';
import { ToDoFormComponent } from './editors/to-do-form-component';
import { inOrder, isListed, keyOf, withHidden } from './item-order';

/** A card of a checklist: its name, its items and the panels that add more. */
@Component({
  selector: 'app-checklist-card',
  imports: [
    CardItemComponent,
    DragDropItemDirective,
    DragDropListComponent,
    DropDownMenuComponent,
    DropDownMenuItemComponent,
    EditorFrameComponent,
    ImageComponent,
    InputComponent,
    NewPhotosComponent,
    PillButtonComponent,
    SmallButtonComponent,
    TextareaComponent,
    ToDoFormComponent,
    TranslatePipe,
  ],
  templateUrl: './checklist-card-component.html',
  styleUrl: './checklist-card-component.scss',
  host: { role: 'group', '[attr.aria-label]': 'name()' },
})
export class ChecklistCardComponent {
  protected readonly window = inject(WindowService);

  readonly card = input.required<ToDoCard>();
  readonly editing = input.required<ListEditing>();

  protected readonly name = computed(
    () => this.editing().cards.names.get(this.card().id) ?? this.card().name,
  );
  protected readonly nameField = computed(() => {
    const renaming = this.editing().cards.renaming();
    return renaming?.card.id === this.card().id ? renaming.name : null;
  });

  private readonly pendingOrder = computed(() => this.editing().cards.itemOrders.get(this.card().id));
  private readonly allItems = computed(() =>
    inOrder(itemsOf(this.card()), this.pendingOrder()?.map(keyOf), keyOf),
  );
  protected readonly items = computed(() => this.allItems().filter(isListed));
  protected readonly keyOf = keyOf;

  protected readonly newToDos = computed(() => this.editing().toDos.added.allOf(this.card().id));
  protected readonly newTexts = computed(() => this.editing().texts.added.allOf(this.card().id));
  protected readonly newPhotos = computed(() => this.editing().photos.added.allOf(this.card().id));

  private readonly nameBox = viewChild<ElementRef<HTMLElement>>('nameBox');

  constructor() {
    afterRenderEffect(() => {
      const box = this.nameBox()?.nativeElement.querySelector('input');
      box?.focus();
      box?.select();
    });
  }

  protected rename(): void {
    this.editing().enterReorderMode();
    this.editing().cards.editCardNameInline(this.card());
  }

  protected saveName(): void {
    // Ignores the blur of a removed field: by then the name field of another card may be open.
    if (this.nameField()) void this.editing().cards.saveCardNameInline();
  }

  protected updateItemOrder(moved: readonly CardItem[]): void {
    void this.editing().cards.updateItemOrder(this.card().id, withHidden(this.allItems(), moved));
  }
}
