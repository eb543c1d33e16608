/*
 * Manages a customer's integrations and the smart locks that come with them. Connecting a lock
 * system is done by connectLocks, and locations and devices are then read from the store: a device
 * belongs to a location, and a location may be linked to one property. This link decides who sees
 * a location and its devices, so the reading routes go through linkOf and locationsOf. All changes
 * need an admin, and those to an HR system need an owner as well.
 */
import { z } from 'zod';
import type {
  RemoteAccessAddress,
  CustomerIntegration as ShownIntegration,
} from '../../src/integrations/remote-access.ts';
import { linkHrSystem } from '../employer/hr-link.ts';
import { signedInAsEmployerOwner } from '../employer/sessions.ts';
import { body, fail, given, id, text, type App } from '../http.ts';
import { addresses } from '../records/address.ts';
import { customerIntegrations } from '../records/integration.ts';
import { lockDevices, lockLocations, type LockLocation } from '../records/lock.ts';
import { find, resource, send, sendList } from '../resource.ts';
import { signedIn, signedInAsAdmin, type Session } from '../session.ts';
import { connectLocks, removeLocation } from '../stays/locks.ts';
import type { Stored } from '../store.ts';

const integrations = '/api/v1/customer/customer-integrations';
const locations = '/api/v1/customer/remote-access-addresses';
const devices = '/api/v1/customer/remote-access-devices';

/**
 * type selects the variant, and each variant allows exactly one key and its own kind of data: a
 * code for locks, a public token for the HR system.
 */
const newIntegration = z.discriminatedUnion('type', [
  z.object({
    type: z.literal('remote_property_access'),
    key: z.literal('remote_lock'),
    data: z.object({ code: text }),
  }),
  z.object({ type: z.literal('hris'), key: z.literal('merge'), data: z.object({ public_token: text }) }),
]);

/** The linked property, or null if it was deleted. */
const linkOf = (session: Session, { linked_address_id: property }: LockLocation): number | null =>
  property && session.properties.has(property) ? property : null;

/** Group managers only see the locations of their properties. */
const locationsOf = (session: Session): Stored<LockLocation>[] =>
  session.list(lockLocations).filter((location) => session.sees({ address_id: linkOf(session, location) }));

/**
 * Shared by the list and the single location, so both have the same form. The address is null if
 * linkOf finds no property, also when an old id is still stored. The devices of the location are
 * included.
 */
const shown = {
  view(location: Stored<LockLocation>, session: Session): RemoteAccessAddress {
    const { id, address1, address2 } = location;
    const property = linkOf(session, location);
    const remote_access_devices = session.list(lockDevices).filter(({ location_id }) => location_id === id);
    return { id, address1, address2, address: property ? { id: property } : null, remote_access_devices };
  },
};

/**
 * Sets or clears the property of a location. A location linked to property 5 accepts 5 again or
 * null, but refuses 6: it has to be cleared first. If property 5 has been deleted, linkOf gives
 * null and the location counts as free.
 */
function link(session: Session, locationId: number | string, address_id: number | null): void {
  const location = find(session, lockLocations, locationId);
  const linked = linkOf(session, location);
  if (address_id && linked && linked !== address_id) {
    fail(422, 'This location is already linked to another property.');
  }
  // null passes straight through and clears the link. Any other id must be a property the session
  // can find.
  const linked_address_id = address_id && find(session, addresses, address_id).id;
  session.store.update(lockLocations, session.account.id, location.id, { linked_address_id });
}

export default function (app: App): void {
  resource(app, integrations, {
    kind: customerIntegrations,
    view: (integration): ShownIntegration => integration,
  });

  app.post(integrations, async (c) => {
    const { store, account } = signedInAsAdmin(c);
    const { type, data } = await body(c, newIntegration);
    // An HR system is linked to the account of the employer session, which is checked in addition
    // to the admin session. Locks go to the account of the admin session.
    return c.json(
      type === 'hris'
        ? linkHrSystem(c.var, signedInAsEmployerOwner(c).account.id, data.public_token)
        : connectLocks(store, account.id, data.code),
    );
  });

  app.put(`${integrations}/:id{[0-9]+}/deactivate`, (c) => {
    const session = signedInAsAdmin(c);
    const { store, account } = session;
    const integration = find(session, customerIntegrations, c.req.param('id'));
    // Being an admin is enough for locks, but an HR system can only be removed by the owner. The
    // check runs before anything is deleted.
    if (integration.type === 'hris') session.only('owner');
    // The integration and its locations go in one step, so an error halfway does not leave
    // locations without their integration.
    store.transaction(() => {
      store.remove(customerIntegrations, account.id, integration.id);
      // Only the lock integration has locations. Ending here for others keeps the locks when, for
      // example, the HR system is removed.
      if (integration.key !== 'remote_lock') return;
      for (const id of store.ids(lockLocations, account.id)) removeLocation(store, account.id, id);
    });
    return c.json({});
  });

  app.get(locations, (c) => {
    const session = signedIn(c);
    return sendList(c, session, locationsOf(session), shown);
  });

  app.get(`${locations}/:id{[0-9]+}`, (c) => {
    const session = signedIn(c);
    // Searches the visible locations and not the whole collection, so a location hidden from a
    // group manager gives the same 404 as one that does not exist.
    const location = locationsOf(session).find(({ id }) => id === Number(c.req.param('id')));
    return send(c, session, location ?? fail(404, 'This record does not exist any more.'), shown);
  });

  app.put(`${locations}/:id{[0-9]+}`, async (c) => {
    const session = signedInAsAdmin(c);
    const { address_id } = await body(c, z.object({ address_id: id.nullable() }));
    link(session, c.req.param('id'), address_id);
    return c.json({});
  });

  // Does not clash with the route above, because its id accepts digits only.
  app.put(`${locations}/update-all`, async (c) => {
    const session = signedInAsAdmin(c);
    const { remote_access_addresses_changes: changes } = await body(
      c,
      z.object({ remote_access_addresses_changes: z.array(z.object({ id, address_id: id })) }),
    );
    // Either all changes are kept or none: if link refuses the third one, the first two are
    // undone. They run in the order sent, each against the state left by the one before.
    session.store.transaction(() => {
      for (const change of changes) link(session, change.id, change.address_id);
    });
    return c.json({});
  });

  app.put(`${locations}/:id{[0-9]+}/deactivate`, (c) => {
    const session = signedInAsAdmin(c);
    // The same removal is used for every location when the whole lock integration is deactivated.
    removeLocation(session.store, session.account.id, find(session, lockLocations, c.req.param('id')).id);
    return c.json({});
  });

  app.get(devices, (c) => {
    const session = signedIn(c);
    // A device knows only its location, so whether it may be seen follows from the locations that
    // this session sees. The Set keeps the check for each device quick.
    const seen = new Set(locationsOf(session).map(({ id }) => id));
    return sendList(
      c,
      session,
      session.list(lockDevices).filter(({ location_id }) => seen.has(location_id)),
    );
  });

  app.put(`${devices}/:id{[0-9]+}`, async (c) => {
    const session = signedInAsAdmin(c);
    const change = await body(c, z.object({ display_name: given(text), in_use: given(z.boolean()) }));
    // Takes the id from the record that was found, so the update cannot reach a device that the
    // session does not have.
    const { id } = find(session, lockDevices, c.req.param('id'));
    return c.json(session.store.update(lockDevices, session.account.id, id, change));
  });

  app.put(`${devices}/:id{[0-9]+}/deactivate`, (c) => {
    const session = signedInAsAdmin(c);
    session.store.remove(lockDevices, session.account.id, find(session, lockDevices, c.req.param('id')).id);
    return c.json({});
  });
}
