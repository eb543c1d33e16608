import type { AbstractControl } from '@angular/forms';
import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { translate } from '~/core/translation/translation-service';
import type { RoomObject } from '~/models/room-object';
import type { SelectItem } from '~/models/select-item';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { GenomeService } from '../shared/genome-service';

/** Chooses the stock from which an item is refilled: a counted item of the same name. */
@Component({
  selector: 'app-warehouse',
  imports: [SelectComponent],
  template: `
    @if (options().length) {
      <vesk-select label="Pull inventory from" [items]="[none, ...options()]" [form]="control()" />
    }
  `,
  host: { style: 'display: contents' },
})
export class WarehouseComponent {
  private readonly genome = inject(GenomeService);

  readonly item = input.required<RoomObject>();
  /** Holds the id of the item that is the stock. */
  readonly control = input.required<AbstractControl<number | null>>();

  protected readonly none: SelectItem<null> = { value: null, viewValue: '' };
  private readonly consumables = query(() => this.genome.allConsumableRoomObjects);
  protected readonly options = computed(() =>
    (this.consumables.data() ?? [])
      .filter(
        ({ id, name, current_quantity }) =>
          name === this.item().name && id !== this.item().id && current_quantity !== null,
      )
      .map(({ id, address, address_id }) => ({
        value: id,
        viewValue:
          address?.address_name || address?.address1 || translate('Property {id}', { id: address_id }),
        isName: true,
      })),
  );
}
