/*
 * Displays the cards that the parent hands in, and turns dragging, merging and splitting into a
 * new order. It leaves the input as it is and emits the whole new order through `reordered`, so
 * the parent has to hand in the changed cards. The values for display, the copy for dragging and
 * the merge position all derive from `cards` and start afresh with each new input.
 */
import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { titleCase } from '~/core/format/title-case';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { ProEntry, ProPriorityEntry } from '~/models/pro-priority-list';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { DragDropItemDirective } from '~/ui-kit/layout/drag-drop/drag-drop-item-directive';
import { DragDropListComponent } from '~/ui-kit/layout/drag-drop/drag-drop-list-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { AbbrLastNamePipe } from '~/ui-kit/layout/pipes/abbr-last-name-pipe';
import type { PriorityCard } from '../shared/priority-list';
import { merged, split } from './list-changes';
import { shownCards } from './shown-cards';

/** The cards of a priority list. While they are edited, they can be dragged, merged and split. */
@Component({
  selector: 'app-priority-cards',
  imports: [
    AbbrLastNamePipe,
    CardButtonComponent,
    CardComponent,
    CheckboxComponent,
    DragDropItemDirective,
    DragDropListComponent,
    ImageComponent,
    InitialsIconComponent,
    TranslatePipe,
  ],
  templateUrl: './priority-cards-component.html',
  styleUrl: './priority-cards-component.scss',
})
export class PriorityCardsComponent {
  readonly cards = input.required<readonly PriorityCard[]>();
  readonly isEditing = input(false);

  readonly reordered = output<PriorityCard[]>();
  readonly autoAssigned = output<{ entry: ProEntry; isOn: boolean }>();
  readonly removed = output<ProEntry>();
  readonly opened = output<ProPriorityEntry>();

  protected readonly shown = computed(() => shownCards(this.cards()));
  /** A copy, since dragging reorders it. */
  protected readonly draggable = computed(() => [...this.cards()]);
  /** The first of the two cards between which the pointer rests. */
  protected readonly mergesAt = linkedSignal<unknown, number | null>({
    source: this.cards,
    // An index into the former cards could point at a different pair after a change, so new cards
    // clear it.
    computation: () => null,
  });

  /** "Female Only". */
  protected onlyGender(gender: string): string {
    return `${titleCase(gender)} Only`;
  }

  protected drop(cards: PriorityCard[]): void {
    // Compares the card objects by identity, place by place. A card dropped where it was emits
    // nothing, which spares a needless save.
    if (cards.some((card, index) => card !== this.cards()[index])) this.reordered.emit([...cards]);
  }

  /**
   * Needs a card after `index`: with the cards a, b and c, index 1 gives a and bc.
   */
  protected merge(index: number): void {
    this.reordered.emit(merged(this.cards(), index));
  }

  /**
   * A pro who is already alone leaves the cards as they are, but the order is emitted all the
   * same.
   */
  protected unmerge({ id }: ProPriorityEntry): void {
    this.reordered.emit(split(this.cards(), id));
  }
}
