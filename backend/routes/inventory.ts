import { DateTime } from 'luxon';
import { z } from 'zod';
import { body, id, text, type App } from '../http.ts';
import { count, query } from '../query.ts';
import { addresses } from '../records/address.ts';
import { items, upkeep } from '../records/item.ts';
import { find, resource, sendList } from '../resource.ts';
import { signedIn } from '../session.ts';

const options = (...labels: string[]) =>
  labels.map((label) => ({ key: label.toLowerCase().replaceAll(' ', '_'), label }));

/** What an owner may tell of the building itself. */
const details = [
  {
    key: 'build_type',
    value_options: options('Wood frame', 'Brick', 'Concrete', 'Steel frame', 'Adobe', 'Other'),
  },
  { key: 'roof_type', value_options: options('Shingle', 'Tile', 'Metal', 'Flat', 'Slate', 'Other') },
  { key: 'square_feet' },
];

export default function (app: App): void {
  resource(app, '/api/v1/customer/room-objects', {
    kind: items,
    view: (item, session) => ({ ...item, address: session.get(addresses, item.address_id) }),
    filters: { name_search: ({ name }, words) => name.toLowerCase().includes(words.join(',').toLowerCase()) },
  });

  app.get('/api/v1/customer/room-object-maintenance-instances/to-do', (c) => {
    const session = signedIn(c);
    const wish = query(c, z.object({ address_id: id, upcoming_days: count.default(30) }));
    const property = find(session, addresses, wish.address_id);
    const end = DateTime.now().plus({ days: wish.upcoming_days });
    const due = session.at(property.id, upkeep).filter((task) => DateTime.fromISO(task.next_due_date) <= end);
    return sendList(c, session, due, {
      view: (task) => ({
        ...task,
        due_date: task.next_due_date,
        room_object: session.get(items, task.room_object_id),
      }),
      order: (a, b) => a.next_due_date.localeCompare(b.next_due_date),
    });
  });

  app.get('/api/v1/customer/address-details', (c) => {
    const address = find(signedIn(c), addresses, query(c, z.object({ address_id: id })).address_id);
    return c.json(details.map((detail) => ({ ...detail, value: address.details?.[detail.key] ?? null })));
  });

  app.post('/api/v1/customer/address-details', async (c) => {
    const session = signedIn(c);
    const value = z.union([text, z.number(), z.null()]);
    const input = await body(
      c,
      z.object({ address_id: id, address_details: z.array(z.object({ key: text, value })) }),
    );
    const given = Object.fromEntries(input.address_details.map(({ key, value }) => [key, value]));
    const { id: property } = find(session, addresses, input.address_id);
    session.store.update(addresses, session.account.id, property, (address) => ({
      details: { ...address.details, ...given },
    }));
    return c.json({});
  });
}
