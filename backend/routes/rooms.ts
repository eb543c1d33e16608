/*
 * Lists, adds, changes and removes the rooms of a property. The property comes from the path and
 * is looked up in the session, so an unknown one fails. For a single room `roomOf` also makes sure
 * that it belongs to that property before it is changed or removed.
 */
import { z } from 'zod';
import type { AddressRoom } from '../../src/models/address-room.ts';
import { body, fail, given, text, type App, type Call, requiredName } from '../http.ts';
import { addresses } from '../records/address.ts';
import { addRoom, MOST_FLOORS, rooms, roomType } from '../records/room.ts';
import { find, sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

const path = '/api/v1/customer/addresses/:address{[0-9]+}/rooms';
const one = `${path}/:id{[0-9]+}`;

const noFloor = 'Please choose a floor.';
/**
 * The floor may come as a string: "2" becomes 2, while "1.5" or 0 is refused. The category is
 * first passed through `roomType`, and an empty result counts as no choice.
 */
const fields = z.object({
  name: requiredName('Please enter a name.'),
  floor: given(z.coerce.number(noFloor).int(noFloor).min(1, noFloor).max(MOST_FLOORS, noFloor)),
  category: text.transform(roomType).pipe(text.min(1, 'Please choose a room type.')),
});
const newRoom = fields.extend({ internal_priority: z.int().default(1), order: z.int().default(1) });

export default function (app: App): void {
  app.get('/api/v1/instructions/addresses/:address{[0-9]+}/address-rooms', (c) => {
    const session = signedIn(c);
    return sendList(c, session, session.at(propertyOf(c, session), rooms), {
      // The include exists, but its list is empty for every room.
      view: (room): AddressRoom => room,
      includes: { characteristics: () => [] },
      // By floor, then by the chosen order. The id settles ties, which are common because `order`
      // defaults to 1.
      order: (a, b) => a.floor - b.floor || a.order - b.order || a.id - b.id,
    });
  });

  app.post(path, async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const { address_rooms } = await body(c, z.object({ address_rooms: z.array(newRoom).min(1).max(100) }));
    const address_id = propertyOf(c, session);
    // Either all the rooms are added or none. The floor gets its default here and not in the
    // schema, which the PUT route shares.
    const added = store.transaction(() =>
      address_rooms.map(({ floor = 1, ...room }) =>
        addRoom(store, account.id, { ...room, floor, address_id }),
      ),
    );
    return c.json(added);
  });

  app.put(one, async (c) => {
    const session = signedIn(c);
    const { address_room } = await body(c, z.object({ address_room: fields.partial() }));
    return c.json(session.store.update(rooms, session.account.id, roomOf(c, session).id, address_room));
  });

  app.delete(one, (c) => {
    const session = signedIn(c);
    session.store.remove(rooms, session.account.id, roomOf(c, session).id);
    return c.body(null, 204);
  });
}

const propertyOf = (c: Call, session: Session): number =>
  find(session, addresses, c.req.param('address') ?? '').id;

/**
 * Compares the room's property with the one in the path; a mismatch is answered with 422.
 */
function roomOf(c: Call, session: Session) {
  const room = find(session, rooms, c.req.param('id') ?? '');
  return room.address_id === propertyOf(c, session) ? room : fail(422, 'This room is at another property.');
}
