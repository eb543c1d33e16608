import type { ItemFields, ItemUpdate } from '../shared/item-bodies';
import { type Counting, strategiesBody } from './counting';
import { restockingBody, type RestockingValues } from './restocking';
import { OTHER_SHOP } from './where-to-order';

/** What the page has made or chosen by the time of the save. */
interface Settled {
  modelId: number;
  /** Only where the item is named anew. */
  name?: string;
  photoUrl: string | null;
}

export interface FormValues extends RestockingValues {
  whereToOrderOther: string;
  itemsPerReservation: string;
  installation_date: number | null;
  warehouseProperty: number | null;
}

const installed = (year: number | null) => (year ? { installation_date: `01/01/${year}` } : {});

const changedItem = ({ modelId, name, photoUrl }: Settled): ItemUpdate => ({
  model_id: modelId,
  photo_url: photoUrl,
  ...(name === undefined ? {} : { name }),
});

function stockBody(values: FormValues): ItemFields {
  const details = values.whereToOrder === OTHER_SHOP && values.whereToOrderOther.trim();
  return restockingBody({ ...values, whereToOrder: details || values.whereToOrder });
}

/** A new item of the add-item form. An asset has no `counting`. */
export function newItemBody(
  values: FormValues,
  counting: Counting | null,
  { modelId, photoUrl }: Settled,
): ItemFields {
  const body = { model_id: modelId, ...(photoUrl ? { photo_url: photoUrl } : {}) };
  if (!counting) return { ...body, ...installed(values.installation_date), ...restockingBody({}) };
  const strategies = strategiesBody(counting, values.itemsPerReservation);
  return {
    ...body,
    ...stockBody(values),
    ...(strategies.length ? { inventory_settings: { strategies } } : {}),
  };
}

/** An update by the add-item form. An empty list of strategies is what switches counting off. */
export function updatedItemBody(values: FormValues, counting: Counting | null, settled: Settled): ItemUpdate {
  if (!counting) return { ...changedItem(settled), ...restockingBody({}) };
  return {
    ...changedItem(settled),
    ...stockBody(values),
    warehouse_room_object_id: values.warehouseProperty,
    inventory_settings: { strategies: strategiesBody(counting, values.itemsPerReservation) },
  };
}

/** An update by the edit page. An asset has no `restocking`. */
export function editedItemBody(
  values: { year: number | null; characteristicIds: number[]; restocking: RestockingValues | null },
  settled: Settled,
): ItemUpdate {
  return {
    ...changedItem(settled),
    // An empty list would clear the stored ones.
    ...(values.characteristicIds.length ? { characteristic_ids: values.characteristicIds } : {}),
    ...installed(values.year),
    ...restockingBody(values.restocking ?? {}),
  };
}

/** Stays and pros change the count while a form is open, so an update names it only when the person has typed one. */
export function withTypedCount(
  body: ItemUpdate,
  item: { consumable: boolean },
  count: { dirty: boolean },
): ItemUpdate {
  const { current_quantity: _shown, ...withoutCount } = body;
  return count.dirty || !item.consumable ? body : withoutCount;
}
