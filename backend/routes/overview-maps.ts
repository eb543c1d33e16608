/*
 * Takes requests for a map of a property, lets the customer change or cancel them, and lists the
 * requests and renders of one property. A request starts as pending, goes back to pending with
 * each change, and can't be changed once it is deactivated. Records are looked up through the
 * session before anything is written or listed.
 */
import { z } from 'zod';
import type { AddressMapRequest } from '../../src/overview/mapping/address-map-request.ts';
import { now } from '../clock.ts';
import { body, fail, id, text, type App, type Call } from '../http.ts';
import { query } from '../query.ts';
import { addresses } from '../records/address.ts';
import { mapRenders, mapRequests } from '../records/map-request.ts';
import { find, sendList } from '../resource.ts';
import { signedIn } from '../session.ts';
import type { Kind } from '../store.ts';

const path = '/api/v1/customer/genome/address-map-requests';
const renders = '/api/v1/customer/genome/address-map-renders';
const one = `${path}/:id{[0-9]+}` as const;

/**
 * Corners are whole numbers from 0 up: [0, 12] passes, while [-1, 12] and [0.5, 12] are refused.
 */
const pixel = z.int().min(0);
const fields = z.object({
  address_id: id,
  house_floor_count: z.int().min(1),
  satellite_image_s3_url: text.regex(/^https?:\/\/./, 'Please confirm the satellite image.'),
  lot_outline_points: z
    .array(z.tuple([pixel, pixel]))
    .min(3, 'The outline of a lot needs at least three corners.'),
  house_tour_video_s3_url: text.regex(/^$|^https?:\/\/./, 'This is not the address of a video.'),
});

export default function (app: App): void {
  app.on('GET', [path, `${path}/`], (c) => sendOfProperty(c, mapRequests));
  app.on('GET', [renders, `${renders}/`], (c) => sendOfProperty(c, mapRenders));

  app.post(path, async (c) => {
    const session = signedIn(c);
    const request = await body(c, fields);
    // The result is not used. The lookup is here to fail before a request is stored for a property
    // that the session can't find.
    find(session, addresses, request.address_id);
    return c.json(
      session.store.create(mapRequests, session.account.id, {
        ...request,
        redo_requests: [],
        state: 'pending',
        created_at: now(),
      }) satisfies AddressMapRequest,
    );
  });

  app.put(one, async (c) => {
    const session = signedIn(c);
    // Fields may be left out, but those that are sent obey the same rules, so a new outline still
    // needs three corners.
    const change = await body(c, fields.partial());
    const request = find(session, mapRequests, c.req.param('id'));
    // Without this check, the update below would turn a cancelled request back into a pending one.
    if (request.state === 'deactivated') fail(422, 'This request was cancelled, and cannot be changed.');
    if (change.address_id) find(session, addresses, change.address_id);
    return c.json(
      session.store.update(mapRequests, session.account.id, request.id, { ...change, state: 'pending' }),
    );
  });

  app.post(`${one}/deactivate`, (c) => {
    const session = signedIn(c);
    const request = find(session, mapRequests, c.req.param('id'));
    return c.json(
      session.store.update(mapRequests, session.account.id, request.id, { state: 'deactivated' }),
    );
  });
}

function sendOfProperty<T extends { address_id: number }>(c: Call, kind: Kind<T>) {
  const session = signedIn(c);
  const property = find(session, addresses, query(c, z.object({ address_id: id })).address_id);
  return sendList(c, session, session.at(property.id, kind));
}
