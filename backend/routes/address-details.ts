/*
 * Reads and saves what an owner tells about a building. The list of details decides which entries
 * are shown and which choices a page can offer, while the values are kept on the address record.
 * Both routes look up the address through the caller's session first.
 */
import { z } from 'zod';
import type { AddressDetail } from '../../src/models/address-detail.ts';
import { body, id, text, type App } from '../http.ts';
import { query } from '../query.ts';
import { addresses } from '../records/address.ts';
import { find } from '../resource.ts';
import { signedIn } from '../session.ts';

/**
 * Derives each key from its label, so that the two can't drift apart: "Wood frame" gets
 * wood_frame. Rewording a label therefore changes its key, and values saved under the former key
 * no longer match an option.
 */
const options = (...labels: string[]) =>
  labels.map((label) => ({ key: label.toLowerCase().replaceAll(' ', '_'), label }));

/** What an owner can enter about the building itself. */
const details: Omit<AddressDetail, 'value'>[] = [
  {
    key: 'build_type',
    value_options: options('Wood frame', 'Brick', 'Concrete', 'Steel frame', 'Adobe', 'Other'),
  },
  { key: 'roof_type', value_options: options('Shingle', 'Tile', 'Metal', 'Flat', 'Slate', 'Other') },
  { key: 'square_feet' },
];

export default function (app: App): void {
  app.get('/api/v1/customer/address-details', (c) => {
    const address = find(signedIn(c), addresses, query(c, z.object({ address_id: id })).address_id);
    return c.json(
      details.map((detail): AddressDetail => ({
        ...detail,
        value: address.details?.[detail.key] ?? null,
      })),
    );
  });

  app.post('/api/v1/customer/address-details', async (c) => {
    const session = signedIn(c);
    const value = z.union([text, z.number(), z.null()]);
    const input = await body(
      c,
      z.object({ address_id: id, address_details: z.array(z.object({ key: text, value })) }),
    );
    // If a key is sent twice, the later value wins.
    const given = Object.fromEntries(input.address_details.map(({ key, value }) => [key, value]));
    const { id: property } = find(session, addresses, input.address_id);
    // New values are spread over the stored ones, so details that were not sent are kept. A detail
    // sent as null is read as having no value.
    session.store.update(addresses, session.account.id, property, (address) => ({
      details: { ...address.details, ...given },
    }));
    return c.json({});
  });
}
