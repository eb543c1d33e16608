import { DateTime } from 'luxon';
import { categoryNamed, maintenanceById, modelsOf } from '../inventory/catalogue.ts';
import { addItem, changeItem, ofItem } from '../inventory/stock.ts';
import { fileAddress } from '../outside/object-storage.ts';
import { roomPicture } from '../pictures.ts';
import { customFieldKind } from '../records/custom-field.ts';
import { itemNamed, upkeep, type Item } from '../records/item.ts';
import { photoNotes } from '../records/photo-note.ts';
import { sources } from '../records/source.ts';
import { textNotes } from '../records/text-note.ts';
import { Sample } from '../sample.ts';
import { createSource } from '../stays/sources.ts';
import type { Change } from '../store.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';

const supplies: Record<string, [min: number, max: number, price: number]> = {
  'Toilet Paper': [8, 16, 5],
  'Paper Towels': [4, 8, 2],
  'Dish Soap': [2, 4, 3],
  Coffee: [2, 4, 8],
  Shampoo: [2, 4, 4],
  'Hand Soap': [1, 3, 3],
  'Trash Bags': [15, 35, 8],
  Towels: [6, 12, 8],
  'Light Bulb': [4, 8, 3],
};

/** Assets with their years of installation. */
const rentalAssets = { Refrigerator: 2019, 'Air Conditioner': 2021, 'Water Heater': 2016 };
const homeAssets = { Refrigerator: 2018, Dishwasher: 2022, 'Washing Machine': 2020, Sofa: 2017 };
const officeAssets = { 'Air Conditioner': 2020, Microwave: 2023, Desk: 2019 };

/** The items in the properties. Returns those of the rental account that show something special. */
export const sampleItems = new Sample((backEnd) => {
  const { store, need } = backEnd;
  const { rental, rentalAdmin, regular, company } = need(sampleAccounts);
  const properties = need(sampleProperties);
  const account = rental.account_id;

  const addAssets = (account: number, address_id: number, assets: Record<string, number>, place: number) =>
    Object.entries(assets).map(([name, year], index) => {
      const installation_date = `${year + (place % 3)}-01-01`;
      const item = addItem(backEnd, account, {
        address_id,
        category_id: categoryNamed(name).id,
        installation_date,
      });
      for (const [turn, { id, maintenance_id }] of ofItem(store, account, item, upkeep).entries()) {
        const { frequency, frequency_unit } = maintenanceById(maintenance_id);
        const days = 6 + ((place * 17 + index * 41) % 54) + turn * 120;
        const due = DateTime.now().plus({ days });
        const last_maintenance_at = due.minus({ [frequency_unit]: frequency }).toISO();
        store.update(upkeep, account, id, { next_due_date: due.toISODate(), last_maintenance_at });
      }
      return item;
    });
  addAssets(regular.account_id, properties.regular.home.id, homeAssets, 0);
  addAssets(company.account_id, properties.company.mainOffice.id, officeAssets, 1);

  const [[refrigerator] = []] = Object.values(properties.rental).map(({ id: address_id }, place) => {
    for (const [index, [name, [min, max, price]]] of Object.entries(supplies).entries()) {
      addItem(backEnd, account, {
        address_id,
        category_id: categoryNamed(name).id,
        min_quantity: min,
        opportunistic_quantity: Math.round((min + max) / 2),
        max_quantity: max,
        current_quantity: max - ((place + index) % 3),
        min_restocking_price: price,
        max_restocking_price: price * 2,
        delivery_timing_preference: 'Between guest stays',
      });
    }
    return addAssets(account, address_id, rentalAssets, place);
  });

  const change = ({ id }: { id: number }, name: string, wanted: Change<Item>) => {
    const item = itemNamed(store, account, id, name);
    if (!item) throw new Error(`The samples have no ${name} there.`);
    return changeItem(backEnd, account, item, wanted, rental.first_name);
  };
  const { sunsetLoft, laJollaCottage, hillcrestHouse, eastSideStudio } = properties.rental;
  const shop = createSource(store, account, { name: 'Linen Shelf', format: 'concierge_integration' });
  store.update(sources, account, shop.id, { guest_reservation_fetch_status: 'success' });

  const warehouse = change(hillcrestHouse, 'Toilet Paper', {
    current_quantity: 96,
    max_quantity: 120,
    where_to_order: 'The wholesale club on Morena Boulevard',
    restocking_notes: 'The stock for all San Diego properties is in the garage.',
  });
  change(sunsetLoft, 'Toilet Paper', { current_quantity: 11 });
  const low = change(sunsetLoft, 'Toilet Paper', {
    current_quantity: 7,
    warehouse_room_object_id: warehouse.id,
    strategies: [{ type: 'auto', amount_per_reservation: 4 }],
  });
  const empty = change(laJollaCottage, 'Coffee', { current_quantity: 0 });
  const uncounted = change(eastSideStudio, 'Light Bulb', { current_quantity: null });
  const ordered = change(sunsetLoft, 'Towels', { where_to_order: `integration:${shop.id}` });

  for (const [field_key, field_name, field_type, default_value] of [
    ['serial_number', 'Serial number', 'string', null],
    ['warranty_years', 'Years of warranty', 'integer', 1],
  ] as const) {
    store.create(customFieldKind, account, {
      field_key,
      field_name,
      field_type,
      default_value,
      is_visible_to_homekeeper: false,
      model_type: 'RoomObject',
      type: 'UserCustomField',
    });
  }
  if (!refrigerator) throw new Error('The samples have no refrigerator.');
  const photo_url = fileAddress(`${sunsetLoft.id}/item/kitchen.svg`);
  store.saveFile(photo_url, { type: 'image/svg+xml', metadata: {}, body: roomPicture(2) });
  const model_id = modelsOf(categoryNamed('Refrigerator'))[1]?.id;
  const custom_fields = { serial_number: '7731-0429', warranty_years: 5 };
  const documented = changeItem(
    backEnd,
    account,
    refrigerator,
    { model_id, photo_url, custom_fields },
    rental.first_name,
  );

  const note = {
    type: 'room_object',
    object_id: documented.id,
    address_id: sunsetLoft.id,
    created_at: DateTime.now().minus({ days: 12 }).toUTC().toISO(),
  };
  const body = 'The warranty runs for five years. The receipt is in the kitchen drawer.';
  store.create(textNotes, account, { ...note, body, created_by_id: rental.id });
  store.create(photoNotes, account, {
    ...note,
    photo_url,
    s3_photo_url_key: null,
    photo_note_caption: null,
    created_by_id: rentalAdmin.id,
  });

  return { low, empty, uncounted, warehouse, ordered, documented };
});
