import type { ItemFields, ItemUpdate } from '../shared/item-bodies';
import { type Counting, strategiesBody } from './counting';
import { NO_RESTOCKING, restockingBody, type RestockingValues } from './restocking';
import { OTHER_SHOP } from './where-to-order';

/** What the page has created or chosen before the save. If a value is missing, an existing item keeps its own. */
interface Settled {
  modelId?: number;
  name?: string;
  photoUrl?: string | null;
}

interface StockChanges {
  fields: Partial<FormValues>;
  counting?: Counting;
}

export interface FormValues extends RestockingValues {
  whereToOrderOther: string;
  itemsPerReservation: string;
  installation_date: number | null;
  warehouseProperty: number | null;
}

const installed = (year: number | null) => (year === null ? null : `01/01/${year}`);

/** Removes keys without a value: sent as null, they would clear the field. */
const given = (body: ItemUpdate): ItemUpdate =>
  Object.fromEntries(Object.entries(body).filter(([, value]) => value !== undefined));

const changedItem = ({ modelId, name, photoUrl }: Settled): ItemUpdate => ({
  model_id: modelId,
  photo_url: photoUrl,
  name,
});

function stockBody(values: FormValues, changes: Partial<FormValues> = values): ItemFields {
  const details = values.whereToOrder === OTHER_SHOP && values.whereToOrderOther.trim();
  const isShopChanged = 'whereToOrder' in changes || 'whereToOrderOther' in changes;
  return restockingBody({
    ...changes,
    whereToOrder: isShopChanged ? details || values.whereToOrder : undefined,
  });
}

/** A new item from the add-item form. An asset has no `counting`. */
export function newItemBody(
  values: FormValues,
  counting: Counting | null,
  { modelId, photoUrl }: Settled,
): ItemFields {
  const { installation_date: year } = values;
  const body = { model_id: modelId, ...(photoUrl ? { photo_url: photoUrl } : {}) };
  if (!counting)
    return { ...body, ...(year ? { installation_date: installed(year) } : {}), ...NO_RESTOCKING };
  const strategies = strategiesBody(counting, values.itemsPerReservation);
  return {
    ...body,
    ...stockBody(values),
    ...(strategies.length ? { inventory_settings: { strategies } } : {}),
  };
}

/** The add-item form's body for an update. An asset has no `changes`; an empty list of strategies stops counting. */
export function updatedItemBody(
  values: FormValues,
  changes: StockChanges | null,
  settled: Settled,
): ItemUpdate {
  if (!changes) return given({ ...changedItem(settled), ...NO_RESTOCKING });
  const { fields, counting } = changes;
  return given({
    ...changedItem(settled),
    ...stockBody(values, fields),
    warehouse_room_object_id: fields.warehouseProperty,
    inventory_settings: counting && { strategies: strategiesBody(counting, values.itemsPerReservation) },
  });
}

/** An update by the edit page, with the changed values only. An asset has no `restocking`. */
export function editedItemBody(
  values: {
    year?: number | null;
    characteristicIds: number[];
    restocking: Partial<RestockingValues> | null;
  },
  settled: Settled,
): ItemUpdate {
  return given({
    ...changedItem(settled),
    // An empty list would clear the characteristics.
    ...(values.characteristicIds.length ? { characteristic_ids: values.characteristicIds } : {}),
    installation_date: values.year === undefined ? undefined : installed(values.year),
    ...(values.restocking ? restockingBody(values.restocking) : NO_RESTOCKING),
  });
}
