import type { Address } from '~/models/address';
import type { RoomObject } from '~/models/room-object';

type Kind = [name: string, glyph: string, model?: string];

// Not translated: the names stand for names that people gave their items.
const HOME_KINDS: Kind[] = [
  ['Coffee Maker', 'cafe', 'CM-12'],
  ['Wine Glasses', 'wine'],
  ['Dinner Plates', 'restaurant'],
  ['Frying Pan', 'restaurant'],
  ['Toaster', 'flame'],
  ['Kettle', 'cafe'],
  ['Bath Towels', 'water'],
  ['Bed Sheets', 'bed'],
  ['Pillows', 'bed'],
  ['Hangers', 'shirt'],
  ['Laundry Basket', 'basket'],
  ['Iron', 'shirt'],
  ['Travel Crib', 'bed'],
  ['High Chair', 'happy'],
  ['Hair Dryer', 'flash'],
  ['Cutting Board', 'restaurant'],
  ['Blender', 'nutrition'],
  ['Baby Gate', 'happy'],
  ['Coffee Maker', 'cafe', 'CM-40'],
  ['Toaster', 'flame', 'T-4'],
];

// Not translated: the names stand for names that people gave their items.
const COMPANY_KINDS: Kind[] = [
  ['Printer', 'print'],
  ['Monitor', 'desktop'],
  ['Desk Lamp', 'bulb'],
  ['Office Chair', 'briefcase'],
  ['Projector', 'videocam'],
  ['Shredder', 'document'],
  ['Desk Phone', 'call'],
  ['Water Cooler', 'water'],
  ['Coffee Machine', 'cafe'],
  ['Microwave', 'restaurant'],
  ['Refrigerator', 'snow'],
  ['Router', 'wifi'],
];

/** The minimum and the count of each row. None is running low. */
const STOCK = [
  [1, 2],
  [8, 9],
  [1, 2],
  [8, 9],
  [4, 5],
  [1, 2],
  [8, 9],
  [1, 1],
  [1, 2],
  [8, 9],
  [1, 2],
  [12, 13],
  [1, 2],
  [8, 9],
  [4, 5],
  [1, 2],
  [8, 9],
  [1, 2],
  [1, 1],
  [8, 9],
  [1, 2],
  [4, 5],
  [8, 9],
  [1, 2],
  [1, 2],
  [8, 9],
  [1, 2],
] as const;

// Not translated: addresses. No account's property has these ids.
const PLACES = [
  { id: -1, address1: '1408 Alder Street', zip: '78704', latitude: 30.2489, longitude: -97.7562 },
  { id: -2, address1: '615 Mesquite Lane', zip: '78702', latitude: 30.2621, longitude: -97.7219 },
  { id: -3, address1: '92 Pecan Court', zip: '78703', latitude: 30.2874, longitude: -97.7648 },
];

function sampleList(kinds: Kind[], [firstName, secondName]: [string, string]): RoomObject[] {
  return STOCK.map(([min_quantity, current_quantity], row) => {
    const [category, glyph, model = null] = kinds[row % kinds.length] as Kind;
    const name = model ? `${category} ${model}` : category;
    const address = {
      ...PLACES[row < 19 ? 0 : row === 20 ? 2 : 1],
      // Not translated: an address.
      address2: null,
      city: 'Austin',
      add_state: 'TX',
      country_code: 'US',
      address_name: row < 9 || row === 20 ? firstName : secondName,
    } as Address;
    const modelId = (row % 20) + 1;
    return {
      id: row + 1,
      name,
      state: 'active',
      consumable: false,
      installation_date: '2024-01-01',
      address,
      address_id: address.id,
      min_quantity,
      current_quantity,
      low_quantity_alert: current_quantity === min_quantity,
      description: null,
      item_cost: null,
      photo_url: null,
      warehouse_room_object_id: null,
      ...NO_RESTOCKING_DETAILS,
      model: {
        id: modelId,
        name,
        model,
        kind: model ? 'specific' : 'generic',
        category: {
          id: ((modelId - 1) % 18) + 1,
          name: category,
          consumable: false,
          room_categories: [],
          default_icon_url: `assets/svg/${glyph}-outline.svg`,
        },
      },
    };
  });
}

const NO_RESTOCKING_DETAILS = {
  max_quantity: null,
  opportunistic_quantity: null,
  min_restocking_price: null,
  max_restocking_price: null,
  where_to_order: null,
  delivery_timing_preference: null,
  restocking_notes: null,
};

// Not translated: names of properties.
export const DEMO_HOME_ITEMS = sampleList(HOME_KINDS, ['Lakeside Cottage', 'Downtown Loft']);
// Not translated: names of properties.
export const DEMO_COMPANY_ITEMS = sampleList(COMPANY_KINDS, ['Main Office', 'North Office']);
