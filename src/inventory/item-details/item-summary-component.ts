/*
 * Prepares the values of one item for display and leaves every action to the parent through its
 * outputs. Two further reads depend on the item: its warehouse item, if it has one, and the
 * connected shops, if it is ordered from one of them.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import type { RoomObject } from '~/models/room-object';
import { propertyTitle } from '~/properties/shared/property-names';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { getInstallationYear } from '../installation-year';
import { CONNECTED_SHOP } from '../item-form/where-to-order';
import { GenomeService } from '../shared/genome-service';

/**
 * `Partial` makes the lookup of an unlisted type undefined, so `inventorySetting` has to supply a
 * fallback.
 */
const STRATEGY_NAMES: Partial<Record<string, string>> = { auto: 'Automatically', task: 'Using checklists' };

/** What an item is and how it is restocked. A press on the card edits the item. */
@Component({
  selector: 'app-item-summary',
  imports: [CardComponent, ImageComponent, TranslatePipe],
  templateUrl: './item-summary-component.html',
  styleUrl: './item-summary-component.scss',
})
export class ItemSummaryComponent {
  private readonly genome = inject(GenomeService);
  private readonly reservations = inject(GuestReservationsService);

  readonly item = input.required<RoomObject>();
  readonly edit = output();
  readonly openWarehouse = output<RoomObject>();

  protected readonly warehouseItem = query(() => {
    const id = this.item().warehouse_room_object_id;
    return id ? this.genome.roomObject(id) : null;
  });
  /**
   * `where_to_order` is either a plain value or `CONNECTED_SHOP` followed by the id of a source.
   * Only the second form needs the sources to find a name.
   */
  protected readonly sources = query(() =>
    this.item().where_to_order?.startsWith(CONNECTED_SHOP) ? this.reservations.sources() : null,
  );
  /**
   * Compares the whole stored value, not just its start, so a source with id 1 is not taken for
   * one with id 12.
   */
  protected readonly integrationDetails = computed(
    () =>
      this.sources.data()?.find(({ id }) => CONNECTED_SHOP + id === this.item().where_to_order)
        ?.guest_reservation_source_type,
  );
  /**
   * A plain value passes through unchanged, also when it is missing. For a connected shop the
   * general name also stands in while the sources are still loading.
   */
  protected readonly whereToOrder = computed(() => {
    const stored = this.item().where_to_order;
    if (!stored?.startsWith(CONNECTED_SHOP)) return stored;
    // The name is missing if the shop is disabled, or if a group manager may not see it.
    return this.integrationDetails()?.name ?? translate('Connected shop');
  });
  protected readonly inventorySetting = computed(() =>
    (this.item().inventory_settings?.strategies ?? [])
      .map(({ type }) => translate(STRATEGY_NAMES[type] ?? ''))
      .join(', '),
  );
  /**
   * The names 'Steel' and '60 cm' give 'Steel / 60 cm'. Without characteristics, or if the first
   * has no name, the result is falsy.
   */
  protected readonly characteristics = computed(() => {
    const names = this.item().model.characteristics?.map(({ name }) => name);
    return names?.[0] && names.join(' / ');
  });
  protected readonly property = computed(() => propertyTitle(this.item().address));
  protected readonly year = computed(() => getInstallationYear(this.item().installation_date));

  /** Whole dollars have no cents. */
  protected price(dollars: number | null): string {
    // `Number(null)` is 0, so a missing price reads $0. An amount of 1250 gives $1,250 and 12.5
    // gives $12.50.
    const amount = Number(dollars);
    return `$${amount.toLocaleString('en-US', { minimumFractionDigits: Number.isInteger(amount) ? 0 : 2 })}`;
  }
}
