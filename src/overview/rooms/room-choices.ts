import { translate } from '~/core/translation/translation-service';
import type { SelectItem } from '~/models/select-item';

export const ROOM_TYPES = [
  { display: 'Bedroom', value: 'Bedroom' },
  { display: 'Bathroom', value: 'Bathroom' },
  { display: 'Back Yard', value: 'Back Yard' },
  { display: 'Living Room / Family Room', value: 'Living Room' },
  { display: 'Front Yard', value: 'Front Yard' },
  { display: 'Dining Room', value: 'Dining Room' },
  { display: 'Stairwell', value: 'Stairwell' },
  { display: 'Hallway', value: 'Hallway' },
  { display: 'Kitchen', value: 'Kitchen' },
  { display: 'Garage', value: 'Garage' },
  { display: 'Laundry', value: 'Laundry' },
  { display: 'Office', value: 'Office' },
  { display: 'Patio', value: 'Patio' },
];

const FLOOR_ITEMS: SelectItem<number>[] = [
  { viewValue: 'Floor 1', value: 1 },
  { viewValue: 'Floor 2', value: 2 },
  { viewValue: 'Floor 3', value: 3 },
  { viewValue: 'Floor 4', value: 4 },
];

/** The floors to choose from: the usual ones, and the room's own if it is higher, as in a large home. */
export function floorItems(held: number): SelectItem<number>[] {
  return held > FLOOR_ITEMS.length
    ? [...FLOOR_ITEMS, { viewValue: `${translate('Floor')} ${held}`, value: held }]
    : FLOOR_ITEMS;
}

/** "Living Room" and "living_room" are one type. */
export const roomType = (category: string | null): string =>
  (category ?? '').trim().toLowerCase().replace(/\s+/g, '_');

/** The types to choose from. `held` keeps its spelling, so that it shows as chosen and is sent back unchanged. */
export function roomTypeItems(held: string): SelectItem<string>[] {
  return ROOM_TYPES.map(({ display, value }) => ({
    viewValue: display,
    value: roomType(value) === roomType(held) ? held : value,
  }));
}
