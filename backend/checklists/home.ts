import type { Account } from '../records/account.ts';
import { propertyName, type Address } from '../records/address.ts';
import { checklists, sections, toDos, type Checklist } from '../records/checklist.ts';
import { photoNotes, type PhotoNote } from '../records/photo-note.ts';
import { addRoom, rooms } from '../records/room.ts';
import { textNotes, type TextNote } from '../records/text-note.ts';
import type { Kind, Store, Stored } from '../store.ts';
import { addList, addToDo, itemsByCard } from './cards.ts';
import { serveCleanings } from './defaults.ts';

const kinds = {
  kitchen: {
    name: 'Kitchen',
    toDos: ['Wipe counters and stove', 'Clean the sink', 'Take out the trash', 'Mop the floor'],
  },
  living_room: {
    name: 'Living Room',
    toDos: ['Dust all surfaces', 'Straighten cushions and throws', 'Vacuum the floor'],
  },
  bedroom: { name: 'Bedroom', toDos: ['Make the bed', 'Dust all surfaces', 'Vacuum the floor'] },
  bathroom: {
    name: 'Bathroom',
    toDos: ['Clean the toilet', 'Scrub shower and tub', 'Wipe sink and mirror', 'Mop the floor'],
  },
};

export interface HomeSize {
  beds: number;
  baths: number;
  floors_amount: number;
}

/** Adds the rooms that a property lacks for this size, and lists them on the home's own checklist. */
export function furnish(
  store: Store,
  account: number,
  property: Stored<Address>,
  { beds, baths, floors_amount: floors }: HomeSize,
): Stored<Checklist> {
  const address_id = property.id;
  const wanted = [
    ['kitchen', 1],
    ['living_room', 1],
    ['bedroom', beds],
    ['bathroom', Math.ceil(baths)],
  ] as const;
  // Bedrooms are upstairs if there is an upper floor. Bathrooms are spread over all floors.
  const floorOf = (category: string, position: number) =>
    category === 'bedroom' && floors > 1 ? 2 + (position % (floors - 1)) : 1 + (position % floors);

  return store.transaction(() => {
    const existing = store.where(rooms, account, 'address_id', address_id);
    const itemsOf = itemsByCard(store, account);
    const card_ids = wanted.flatMap(([category, count]) => {
      const { name, toDos } = kinds[category];
      const known = existing.filter((room) => room.category === category);
      return Array.from({ length: count }, (_, position) => {
        const room =
          known[position] ??
          addRoom(store, account, {
            address_id,
            name: count > 1 ? `${name} ${position + 1}` : name,
            floor: floorOf(category, position),
            category,
          });
        if (!itemsOf(room).tasks.length) {
          for (const title of toDos) addToDo(store, account, room.id, { title, estimated_time: 5 });
        }
        return room.id;
      });
    });
    const list =
      store.where(checklists, account, 'address_id', address_id).find(({ is_of_home }) => is_of_home) ??
      addList(store, account, {
        title: `${propertyName(property)} Checklist`,
        address_id,
        is_of_home: true,
      });
    const change = { card_ids: [...new Set([...list.card_ids, ...card_ids])] };
    return store.update(checklists, account, list.id, change) ?? list;
  });
}

type Note = Pick<PhotoNote | TextNote, 'object_id' | 'address_id'>;

/**
 * Runs before a property is deleted. Other properties may use its lists, and people who move home take theirs along. So
 * the lists stay, for all properties, and their rooms become sections with the same ids, to-dos and notes. Hosts and
 * realtors don't move home, but give up one of many properties, so their lists don't become defaults.
 */
export function keepLists(
  store: Store,
  { id: account, account_type }: Stored<Account>,
  address_id: number,
): void {
  store.transaction(() => {
    for (const { address_id: _gone, ...list } of store.where(checklists, account, 'address_id', address_id)) {
      store.unset(checklists, account, list.id, 'address_id');
      if (account_type !== 'rental' && account_type !== 'realtor') serveCleanings(store, account, list);
    }
    const listed = new Set(store.list(checklists, account).flatMap(({ card_ids }) => card_ids));
    const kept = store.where(rooms, account, 'address_id', address_id).filter(({ id }) => listed.has(id));
    for (const { id, name } of kept) store.turnInto(sections, rooms, account, id, { name });

    const noted = new Set(kept.map(({ id }) => id));
    for (const { id, card_id } of store.list(toDos, account)) if (noted.has(card_id)) noted.add(id);
    for (const kind of [photoNotes, textNotes] as Kind<Note>[]) {
      for (const { id, object_id } of store.where(kind, account, 'address_id', address_id)) {
        if (noted.has(object_id)) store.unset(kind, account, id, 'address_id');
      }
    }
  });
}
