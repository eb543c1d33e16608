import { describe, expect, it } from 'vitest';
import type { GuestReservationSourceType } from '~/integrations/shared/reservation-source';
import type { RoomObject } from '~/models/room-object';
import { amountPerReservation, countingOf } from './counting';
import { editedItemBody, type FormValues, newItemBody, updatedItemBody } from './form-bodies';
import { chosenModelId } from './model-choice';
import { restockingValues } from './restocking';
import { whereToOrderItems, whereToOrderValues } from './where-to-order';

const stored = {
  min_restocking_price: 0,
  max_restocking_price: 1234.5,
  delivery_timing_preference: null,
  restocking_notes: 'In the garage',
  warehouse_room_object_id: 9,
  inventory_settings: {
    strategies: [
      {
        type: 'task',
        inventory_type: 'count_remaining',
        address_task_lists: [{ address_task_list_id: 3, address_task_group_ids: [5, 4] }],
      },
      { type: 'auto', amount_per_reservation: '2' },
    ],
  },
};
const quantities = { min_quantity: 4, current_quantity: 0, max_quantity: null, opportunistic_quantity: null };
const settled = { modelId: 1, photoUrl: null };

const itemOf = (where_to_order: string | null) =>
  ({ ...stored, ...quantities, where_to_order }) as RoomObject;
const formOf = (item: RoomObject): FormValues => ({
  ...restockingValues(item),
  ...whereToOrderValues(item.where_to_order),
  itemsPerReservation: amountPerReservation(item),
  installation_date: 2019,
  warehouseProperty: item.warehouse_room_object_id,
});

describe('the bodies of the item forms', () => {
  it.each([null, 'other', 'integration:12', 'The corner shop'])(
    'send what was changed of an item ordered at %s, and nothing else',
    (shop) => {
      const item = itemOf(shop);
      const values = formOf(item);
      const all = { fields: values, counting: countingOf(item) };
      expect(updatedItemBody(values, all, {})).toStrictEqual({
        ...stored,
        ...quantities,
        min_quantity: '4',
        current_quantity: '0',
        where_to_order: shop,
      });
      const { whereToOrderOther, maxQuantity } = values;
      expect(updatedItemBody(values, { fields: { whereToOrderOther, maxQuantity } }, {})).toStrictEqual({
        where_to_order: shop,
        max_quantity: null,
      });
    },
  );

  it('send no restocking and no empty characteristics for an asset', () => {
    const filled = (body: object) =>
      Object.fromEntries(Object.entries(body).filter(([, value]) => value !== null));
    const asset = { model_id: 1, installation_date: '01/01/2019' };
    expect(filled(newItemBody(formOf(itemOf('other')), null, settled))).toEqual(asset);
    expect(filled(editedItemBody({ year: 2019, characteristicIds: [], restocking: null }, settled))).toEqual(
      asset,
    );
  });
});

it.each([
  ['Refrigerator', 1],
  ['RF-2600', 2],
  ['RF-26', null],
])('the name %s stands for the model %s', (name, id) => {
  expect(chosenModelId(name, { name: 'Refrigerator', model: { id: 1 } }, [{ id: 2, model: 'RF-2600' }])).toBe(
    id,
  );
});

it('offers no shop, connected ones, then those to connect, a paused one among them', () => {
  const type = (id: number, value: string) =>
    ({ id, active_details: [{ key: 'category', value }] }) as GuestReservationSourceType;
  const [paused, inactive, rentals] = [type(1, 'Restocking'), type(2, 'Restocking'), type(3, 'Rentals')];
  const options = whereToOrderItems(
    [paused, inactive, rentals],
    [
      { id: 11, state: 'paused', guest_reservation_source_type: paused },
      { id: 12, state: 'inactive', guest_reservation_source_type: inactive },
      { id: 13, state: 'active', guest_reservation_source_type: rentals },
    ],
  );
  expect(options.map(({ value }) => value)).toEqual(['', 'integration:12', 'add:1', 'other']);
});
