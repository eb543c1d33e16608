import type { ValidatorFn } from '@angular/forms';
import { FormControl, Validators } from '@angular/forms';
import { centsOf } from '~/core/util/cents-of';
import type { GenomeCategory } from '~/models/genome-category';
import type { RoomObject } from '~/models/room-object';
import type { ItemFields } from '../shared/item-bodies';

export const textControl = (...validators: ValidatorFn[]) =>
  new FormControl('', { nonNullable: true, validators });

/** The fields that say how a consumable is restocked. Each holds the text that it shows. */
export function restockingControls() {
  return {
    minQuantity: textControl(Validators.required),
    opportunisticOrderLevel: textControl(),
    maxQuantity: textControl(),
    currentQuantity: textControl(),
    minRestockingPrice: textControl(),
    maxRestockingPrice: textControl(),
    deliveryTimingPreferences: textControl(),
    restockingNotes: textControl(),
    whereToOrder: textControl(),
  };
}

export type RestockingControls = ReturnType<typeof restockingControls>;
export type RestockingValues = Record<keyof RestockingControls, string>;

const dollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });
const priceText = (price: number | string | null) =>
  price === null || price === '' ? '' : dollars.format(Number(price));

export function restockingValues(item: RoomObject): RestockingValues {
  return {
    minQuantity: String(item.min_quantity ?? ''),
    opportunisticOrderLevel: String(item.opportunistic_quantity ?? ''),
    maxQuantity: String(item.max_quantity ?? ''),
    currentQuantity: String(item.current_quantity ?? ''),
    minRestockingPrice: priceText(item.min_restocking_price),
    maxRestockingPrice: priceText(item.max_restocking_price),
    deliveryTimingPreferences: item.delivery_timing_preference ?? '',
    restockingNotes: item.restocking_notes ?? '',
    whereToOrder: item.where_to_order ?? '',
  };
}

export function suggestedValues({ defaults }: GenomeCategory): Partial<RestockingValues> {
  if (!defaults) return {};
  const values = {
    ...defaults,
    minRestockingPrice: priceText(defaults.minRestockingPrice),
    maxRestockingPrice: priceText(defaults.maxRestockingPrice),
  };
  return Object.fromEntries(Object.entries(values).filter(([, value]) => value));
}

/** Empty values become null, missing ones undefined. */
export function restockingBody(values: Partial<RestockingValues>): ItemFields {
  const text = (value?: string) => (value === '' ? null : value);
  const price = (value?: string) => {
    if (value === undefined) return undefined;
    const cents = centsOf(value);
    return cents === null ? null : cents / 100;
  };
  return {
    min_quantity: text(values.minQuantity),
    current_quantity: text(values.currentQuantity),
    max_quantity: text(values.maxQuantity),
    opportunistic_quantity: text(values.opportunisticOrderLevel),
    min_restocking_price: price(values.minRestockingPrice),
    max_restocking_price: price(values.maxRestockingPrice),
    delivery_timing_preference: text(values.deliveryTimingPreferences),
    restocking_notes: text(values.restockingNotes),
    where_to_order: text(values.whereToOrder),
  };
}

/** The restocking fields of an asset. */
export const NO_RESTOCKING: ItemFields = {
  min_quantity: null,
  current_quantity: null,
  max_quantity: null,
  opportunistic_quantity: null,
  min_restocking_price: null,
  max_restocking_price: null,
  delivery_timing_preference: null,
  restocking_notes: null,
  where_to_order: null,
};
