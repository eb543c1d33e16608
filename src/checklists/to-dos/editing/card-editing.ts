import { inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { Loading } from '~/core/loading/loading';
import { translate } from '~/core/translation/translation-service';
import type { ToDoCard } from '~/models/to-do-card';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { type CardItem, type ItemRef, itemsOf, titleOf } from '../../card-items';
import { ChecklistSaves } from '../../shared/checklist-saves';
import { type ListAt, ToDosProvider } from '../../shared/to-dos-provider';
import { keyOf } from '../item-order';
import { PendingValues } from './pending-values';

/** Adds, renames, orders and deletes the cards of one list, and orders their items. */
export class CardEditing {
  private readonly toDos = inject(ToDosProvider);
  private readonly saves = inject(ChecklistSaves);
  private readonly queries = inject(QueryClient);
  private readonly confirmService = inject(ConfirmService);

  /** Reorder mode: a person can drag, rename and add cards, and their items are hidden. */
  readonly isReordering = signal(false);
  /** The card whose name field is open. */
  readonly renaming = signal<{ card: ToDoCard; name: FormControl<string> } | null>(null);
  readonly newCardName = new FormControl('', { nonNullable: true });
  /** Whether `newCardName` holds a name that could not be added. The field then also shows outside reorder mode. */
  readonly hasRefusedName = signal(false);

  /** The names and orders that are being saved, by card. */
  readonly names = new PendingValues<string>();
  readonly itemOrders = new PendingValues<readonly ItemRef[]>();
  /** The orders of cards that are being saved, by list. */
  readonly cardOrder = new PendingValues<readonly number[]>();

  private readonly steps = new Steps();
  private readonly suggestedOnTheirWay = new Set<string>();
  /** Names that could not be added, and wait until the field is free. */
  private readonly refusedNames: string[] = [];

  constructor(
    private readonly at: ListAt,
    private readonly onDeleted: (cardId: number) => void,
  ) {}

  isUnsaved(): boolean {
    const renaming = this.renaming();
    const isRenamed = !!renaming && renaming.name.value.trim() !== renaming.card.name;
    return isRenamed || !!this.newCardName.value.trim() || this.refusedNames.length > 0;
  }

  exitReorderMode(): void {
    void this.saveCardNameInline();
    void this.addCardInline();
    this.isReordering.set(false);
  }

  /** Frees the field for the next name at once, but puts this name back if the card could not be added. */
  async addCardInline(): Promise<void> {
    const name = this.newCardName.value.trim();
    this.newCardName.setValue(this.refusedNames.shift() ?? '');
    this.hasRefusedName.set(!!this.newCardName.value);
    if (!name || (await this.add(name))) return;
    if (this.newCardName.value) this.refusedNames.push(name);
    else this.newCardName.setValue(name);
    this.hasRefusedName.set(true);
  }

  async addSuggestedCard(name: string): Promise<void> {
    if (this.suggestedOnTheirWay.has(name)) return;
    this.suggestedOnTheirWay.add(name);
    await this.add(name);
    this.suggestedOnTheirWay.delete(name);
  }

  editCardNameInline(card: ToDoCard): void {
    void this.saveCardNameInline();
    const name = new FormControl(this.names.get(card.id) ?? card.name, { nonNullable: true });
    this.renaming.set({ card, name });
  }

  async saveCardNameInline(): Promise<void> {
    const renaming = this.renaming();
    this.renaming.set(null);
    const name = renaming?.name.value.trim();
    if (!renaming || !name) return;
    const { id } = renaming.card;
    const write = () => this.toDos.updateGroupName(this.at.listId, id, name);
    await this.names.show(id, name, this.saves.save(write, 'Failed to rename section'));
  }

  async deleteCard({ id }: ToDoCard): Promise<void> {
    await this.confirmService.confirm({
      title: 'Delete Section?',
      body: 'This will remove this section and all its checklist items from this checklist. You will not be able to undo this action.',
      backText: 'Go Back',
      confirmText: 'Delete Section',
      isDestructive: true,
      confirmAction: async () => {
        await this.saves.inTurn(() => this.toDos.deleteGroup(this.at.listId, id));
        this.onDeleted(id);
      },
      onFailure: () => this.saves.complain('Failed to delete section'),
    });
  }

  @Loading({ bar: true })
  async updatePriorities(cards: readonly ToDoCard[]): Promise<void> {
    const { listId } = this.at;
    const ids = cards.map(({ id }) => id);
    const write = () => this.toDos.updateRoomPriority(listId, ids);
    const failure = () => this.whyNotOrdered((stored) => goneCards(stored, cards));
    await this.cardOrder.show(listId, ids, this.saves.save(write, failure));
  }

  async updateItemOrder(cardId: number, items: readonly CardItem[]): Promise<void> {
    const write = () => this.toDos.setItemsDisplayOrder(this.at.listId, cardId, items);
    const failure = () => this.whyNotOrdered((stored) => goneItems(stored, cardId, items));
    await this.itemOrders.show(cardId, items, this.saves.save(write, failure));
  }

  /** The message for a refused order. The back end refuses it if somebody else has deleted a card or an item in it. */
  private async whyNotOrdered(namesOfGone: (stored: ToDoCard[]) => string[]): Promise<string> {
    const stored = this.queries.fetch(this.toDos.getListDetail(this.at.listId));
    const names = await stored.then(namesOfGone).catch(() => []);
    if (!names.length) return 'Failed to update order';
    return translate('Deleted in the meantime: {names}', { names: names.join(', ') });
  }

  /** Adds a card. If it was made but did not get onto the list, the next attempt uses it. */
  private add(name: string): Promise<boolean> {
    return this.saves.save(async () => {
      const card = await this.steps.run(name, () => this.toDos.addGroup(name));
      await this.toDos.updateGroup(this.at.listId, card);
      this.steps.forget(name);
    }, 'Failed to add section');
  }
}

function goneCards(stored: readonly ToDoCard[], cards: readonly ToDoCard[]): string[] {
  const left = new Set(stored.map(({ id }) => id));
  return cards.filter(({ id }) => !left.has(id)).map(({ name }) => name);
}

function goneItems(stored: readonly ToDoCard[], cardId: number, items: readonly CardItem[]): string[] {
  const card = stored.find(({ id }) => id === cardId);
  const left = new Set(card && itemsOf(card).map(keyOf));
  return card ? items.filter((item) => !left.has(keyOf(item))).map(titleOf) : [];
}
