import type { AbstractControl } from '@angular/forms';
import { Component, computed, inject, input, output } from '@angular/core';
import { ToDosProvider } from '~/checklists/shared/to-dos-provider';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { InventoryStrategy, RoomObject } from '~/models/room-object';
import type { SelectItem } from '~/models/select-item';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { type ChosenList, type Counting, withToggled } from './counting';
import { CountingCardsComponent } from './counting-cards-component';

type Checklist = { id: number; title: string } & Partial<
  NonNullable<RoomObject['address_task_lists']>[number]
>;

/** Asks how to count an item: after each stay, on checklists, or both. */
@Component({
  selector: 'app-strategies',
  imports: [
    CardComponent,
    CheckboxComponent,
    CountingCardsComponent,
    ErrorMessageComponent,
    InputComponent,
    LoadErrorComponent,
    TranslatePipe,
  ],
  templateUrl: './strategies-component.html',
  styles: `
    .choices {
      display: grid;
      gap: 4px;
    }

    .inset {
      padding: 4px 0 8px 28px;
    }
  `,
})
export class StrategiesComponent {
  private readonly toDos = inject(ToDosProvider);

  readonly counting = input.required<Counting>();
  readonly amount = input.required<AbstractControl<string>>();
  /** The properties that get the item. */
  readonly properties = input.required<readonly SelectItem<number>[]>();
  /** The checklists of a stored item. For a new item, the component reads them. */
  readonly checklists = input<readonly Checklist[]>();
  readonly showsError = input(false);
  readonly changed = output<Counting>();

  protected readonly allLists = query(() =>
    !this.checklists() && this.counting().strategies.includes('task') ? this.toDos.allLists : null,
  );
  protected readonly lists = computed(
    (): readonly Checklist[] | undefined => this.checklists() ?? this.allLists.data(),
  );

  protected chosen(id: number): ChosenList | undefined {
    return this.counting().lists.find(({ listId }) => listId === id);
  }

  protected toggleStrategy(type: InventoryStrategy['type']): void {
    const strategies = withToggled(this.counting().strategies, type);
    // Counting after each stay needs an amount.
    if (strategies.includes('auto') && !this.amount().value) this.amount().setValue('1');
    this.changed.emit({ ...this.counting(), strategies });
  }

  protected toggleList(addressId: number, listId: number): void {
    const lists = withToggled(this.counting().lists, this.chosen(listId) ?? { addressId, listId, rooms: [] });
    this.changed.emit({ ...this.counting(), lists });
  }

  protected toggleCard(list: ChosenList, cardId: number): void {
    const lists = this.counting().lists.map((other) =>
      other === list ? { ...list, rooms: withToggled(list.rooms, cardId) } : other,
    );
    this.changed.emit({ ...this.counting(), lists });
  }
}
