import {
  Component,
  type ElementRef,
  computed,
  effect,
  inject,
  input,
  untracked,
  viewChild,
  afterNextRender,
  afterRenderEffect,
  linkedSignal,
  Injector,
} from '@angular/core';
import { IN_PANEL } from '~/core/navigation/in-panel';
import type { ToDoCard } from '~/models/to-do-card';
import type { ToDoList } from '~/models/to-do-list';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { DragDropItemDirective } from '~/ui-kit/layout/drag-drop/drag-drop-item-directive';
import { DragDropListComponent } from '~/ui-kit/layout/drag-drop/drag-drop-list-component';
import { hasToDos } from '../card-items';
import { ChecklistCardComponent } from './checklist-card-component';
import type { ListEditing } from './editing/list-editing';
import { InspectionRowComponent } from './inspection-row-component';
import { inOrder } from './item-order';
import { SuggestionLinksComponent } from './suggestion-links-component';
import { getCardSuggestions } from './suggestions';

/** How many items are drawn at a time, in whole cards: hundreds at once would keep the person waiting. */
const PORTION = 20;

/** A checklist in the editor: its description, its remote inspection and its cards. */
@Component({
  selector: 'app-list-view',
  imports: [
    ButtonComponent,
    CardComponent,
    ChecklistCardComponent,
    DragDropItemDirective,
    DragDropListComponent,
    InputComponent,
    InspectionRowComponent,
    SuggestionLinksComponent,
  ],
  templateUrl: './list-view-component.html',
  styleUrl: './list-view-component.scss',
})
export class ListViewComponent {
  private readonly injector = inject(Injector);
  protected readonly inPanel = inject(IN_PANEL);

  readonly list = input.required<ToDoList>();
  readonly cards = input.required<readonly ToDoCard[]>();
  readonly editing = input.required<ListEditing>();

  protected readonly orderedCards = computed(() =>
    inOrder(this.cards(), this.editing().cards.cardOrder.get(this.list().id), ({ id }) => id),
  );
  /** No limit in reorder mode, which hides the items. */
  private readonly itemsToDraw = linkedSignal(() =>
    this.editing().cards.isReordering() ? Infinity : PORTION,
  );
  protected readonly drawnCards = computed(() => {
    let left = this.itemsToDraw();
    return this.orderedCards().filter(({ tasks, notes, photos }) => {
      const isDrawn = left > 0;
      left -= tasks.length + notes.length + photos.length;
      return isDrawn;
    });
  });
  protected readonly hasToDos = computed(() => hasToDos(this.cards()));
  /** Suggestions are drawn at random, so they may change only when the cards' names do. */
  private readonly names = computed(
    () =>
      this.cards()
        .map(({ name }) => name)
        .sort(),
    {
      equal: (one, other) => one.join() === other.join(),
    },
  );
  protected readonly visibleSuggestions = computed(() => getCardSuggestions(this.names()));

  private readonly addField = viewChild<ElementRef<HTMLElement>>('addField');

  protected readonly enterReorderModeWithAdd = () => {
    this.editing().enterReorderMode();
    afterNextRender(() => this.addField()?.nativeElement.querySelector('input')?.focus(), {
      injector: this.injector,
    });
  };
  protected readonly exitReorderMode = () => this.editing().cards.exitReorderMode();

  constructor() {
    afterRenderEffect((onCleanup) => {
      const drawn = this.itemsToDraw();
      const next = this.drawnCards().length < this.orderedCards().length ? drawn + PORTION : Infinity;
      const timer = setTimeout(() => this.itemsToDraw.set(next));
      onCleanup(() => clearTimeout(timer));
    });
    effect((onCleanup) => {
      const editing = this.editing();
      untracked(() => editing.enter());
      onCleanup(() => editing.leave());
    });
    effect(() => {
      const cards = this.cards();
      untracked(() => this.editing().follow(cards));
    });
  }
}
