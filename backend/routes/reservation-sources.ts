/*
 * Lets customers connect, view, sync and disable the sources of their guest reservations, and map
 * the values of a source to fields. A single source is looked up through `findSource`, which also
 * checks that the user may see it; `ownSource` adds a role check for syncing and disabling.
 * `connect` chooses how a new source is made by the format of its type. The mapping routes are
 * added by `addMappings` at the end and need an admin for writing.
 */
import { z } from 'zod';
import type {
  GuestReservationSource,
  GuestReservationSourceType,
} from '../../src/integrations/shared/reservation-source.ts';
import type { OverridableField, ReservationSourceMapping } from '../../src/integrations/source-mapping.ts';
import { accepted, body, fail, id, optionalText, refusal, text, type App, type Call } from '../http.ts';
import { query } from '../query.ts';
import { addresses } from '../records/address.ts';
import { sourceTypes, type SourceType } from '../records/source-type.ts';
import { mappings, sources, syncRuns, type Mapping, type Source } from '../records/source.ts';
import { find, send, sendList, type Shown } from '../resource.ts';
import { signedIn, signedInAsAdmin, type Session } from '../session.ts';
import { overridableFields, rulesOf, targetOf, variablesOf } from '../stays/mappings.ts';
import { addFeed, addRentalSystem, createSource, deactivateSource } from '../stays/sources.ts';
import { sync } from '../stays/sync.ts';
import { propertiesFedBy, runsOf, seesRun, seesSource, showRun, showSource } from '../stays/views.ts';
import type { Stored } from '../store.ts';

const path = '/api/v1/customer/guest-reservation-sources';
const one = `${path}/:id{[0-9]+}` as const;
const runs = '/api/v1/customer/guest-reservation-source-sync-runs';
const mapped = '/api/v1/customer/guest-reservation-source-mappings';

/**
 * Shared by the list and the single source, so both offer the same view and the same include.
 */
const shown: Shown<Source> = { view: showSource, includes: { addresses: propertiesFedBy } };

/**
 * The id may be missing or null here, so that the handler can answer with its own message. The
 * data stays unknown because its shape depends on the source's format; `connect` deals with it.
 */
const newSource = z.object({
  guest_reservation_source_type_id: id.nullish(),
  data: z.unknown().optional(),
});
const feedData = z.object({ address_id: id, url: text.trim().min(1, 'Please enter a valid url') });
const conciergeData = z.object({
  username: text.min(1, 'Please enter a username'),
  password: text.min(1, 'Please enter a password'),
});

/**
 * Also used for records that exist but that this user may not see, so the answer doesn't tell the
 * two apart by status.
 */
const gone = (): never => fail(404, 'This record does not exist any more.');

/**
 * Takes a string from the path or a number from a body or query. Use this rather than `find`
 * alone, which leaves out the check with `seesSource`.
 */
function findSource(session: Session, id: number | string): Stored<Source> {
  const source = find(session, sources, id);
  return seesSource(session, source) ? source : gone();
}

/** The source, if the user may change it. Group managers may only change the feeds of their properties. */
function ownSource(session: Session, id: string): Stored<Source> {
  const source = findSource(session, id);
  // The source has been found and is visible at this point, so a hidden one gives 404 before roles
  // matter.
  if (source.format !== 'icalendar') session.only('owner', 'admin');
  return source;
}

/**
 * Calendar feeds return before the role check, which keeps them open to group managers. A new
 * format that they may add must be handled above that check; one for owners and admins belongs
 * below it.
 */
function connect(c: Call, session: Session, { name, format }: SourceType, data: unknown): Stored<Source> {
  const account = session.account.id;
  if (format === 'icalendar') {
    const { address_id, url } = accepted(feedData.safeParse(data, { error: refusal }));
    // The property is looked up in the session first, so a feed can't be attached to an id that
    // the session doesn't find.
    return addFeed(c.var, account, { name, url, address_id: find(session, addresses, address_id).id });
  }
  session.only('owner', 'admin');
  if (format === 'api') return addRentalSystem(c.var, account, name, data);
  // Past this line only the concierge format is left.
  if (format !== 'concierge_integration') fail(422, 'This integration cannot be added here.');
  // Only checks that both entries are filled in. Neither is handed to `createSource`, which gets
  // just the name and the format.
  accepted(conciergeData.safeParse(data, { error: refusal }));
  return createSource(session.store, account, { name, format });
}

export default function (app: App): void {
  app.get('/api/v1/customer/guest-reservation-source-types', (c) =>
    sendList<SourceType>(c, signedIn(c), sourceTypes, {
      // The details are blanked in the basic view, and JSON leaves out undefined values. They are
      // offered as an include instead.
      view: (type): GuestReservationSourceType => ({ ...type, active_details: undefined }),
      includes: { active_details: (type) => type.active_details },
    }),
  );

  // Leaves out sources that were disabled.
  app.get(path, (c) => {
    const session = signedIn(c);
    const connected = session
      .list(sources)
      .filter((source) => source.state !== 'inactive' && seesSource(session, source));
    return sendList(c, session, connected, shown);
  });

  app.get(one, (c) => {
    const session = signedIn(c);
    return send(c, session, findSource(session, c.req.param('id')), shown);
  });

  app.post(path, async (c) => {
    const session = signedIn(c);
    const { guest_reservation_source_type_id: typeId, data } = await body(c, newSource);
    // A missing or null id matches no type and ends in the same 422 as an unknown one.
    const type = sourceTypes.find(({ id }) => id === typeId) ?? fail(422, 'This integration does not exist.');
    const source = connect(c, session, type, data);
    // A new session knows the properties that the source has brought.
    const after = signedIn(c);
    // The properties are part of this answer without being asked for, whereas the list and the
    // single source offer them as an include.
    return c.json({
      ...showSource(source, after),
      addresses: propertiesFedBy(source, after),
    } satisfies GuestReservationSource);
  });

  app.put(`${one}/deactivate`, (c) => {
    const session = signedIn(c);
    deactivateSource(c.var, session.account.id, ownSource(session, c.req.param('id')));
    return c.json({});
  });

  // If the sync fails, so does the request. The run is kept.
  app.post(`${one}/start-sync`, (c) => {
    const session = signedIn(c);
    const source = ownSource(session, c.req.param('id'));
    // Comes before the concierge case, so a disabled source is refused whatever its format.
    if (source.state === 'inactive') fail(422, 'This integration was disabled.');
    // The concierge syncs these sources by hand.
    if (source.format === 'concierge_integration') return c.json({});
    const { failure_info } = sync(c.var, session.account.id, source);
    return failure_info ? fail(422, failure_info.message) : c.json({});
  });

  app.get('/api/v1/customer/guest-reservation-source-type-entities', (c) => {
    // The ids are just positions: "Reservation" is 1 for all sources, and "Listing" is 2 for those
    // with the format "api".
    const entities = ['Reservation', ...(askedSource(c).source.format === 'api' ? ['Listing'] : [])];
    return c.json(entities.map((name, position) => ({ id: position + 1, name })));
  });

  app.get(runs, (c) => {
    const session = signedIn(c);
    // A run passes the filter if at least one of its properties was asked for. The ids in the
    // filter are strings, hence the conversion.
    return sendList(c, session, runsOf(session), {
      view: showRun,
      filters: { address_ids: (run, ids) => run.address_ids.some((id) => ids.includes(String(id))) },
      // Newest first. Runs with equal times are ordered by the higher id, which keeps the order
      // fixed.
      order: (a, b) => b.created_at.localeCompare(a.created_at) || b.id - a.id,
    });
  });

  app.get(`${runs}/:id{[0-9]+}`, (c) => {
    const session = signedIn(c);
    const run = find(session, syncRuns, c.req.param('id'));
    return c.json(seesRun(session, run) ? showRun(run) : gone());
  });

  addMappings(app);
}

/**
 * For GET routes that name their source in the query. Returns the session too, so that callers
 * need not sign in again.
 */
function askedSource(c: Call) {
  const session = signedIn(c);
  const wish = query(c, z.object({ guest_reservation_source_id: id }));
  return { session, source: findSource(session, wish.guest_reservation_source_id) };
}

const newMapping = z.object({
  guest_reservation_source_id: id,
  field_id: id,
  field_type: z.enum(['OverridableVeskField', 'UserCustomField']),
  source_data: optionalText,
});

const changedMappings = z.object({
  guest_reservation_source_id: id,
  mappings: z.array(z.object({ guest_reservation_source_mapping_id: id, source_data: optionalText })),
});

/**
 * Missing, null and empty values all become null, meaning the field is mapped to nothing. Other
 * values must be among the variables of this source, or the request fails with 422.
 */
function offered(source: Source, wanted: string | null | undefined): string | null {
  if (!wanted) return null;
  const isOffered = variablesOf(source).some(({ variable }) => variable === wanted);
  return isOffered ? wanted : fail(422, `${source.name} does not offer this value.`);
}

/**
 * A mapping stores only the id of its field, so callers have to pass the name.
 */
const showMapping = (
  { id, source_data, field_id, field_type }: Stored<Mapping>,
  field_name: string,
): ReservationSourceMapping => ({
  id,
  source_data,
  field: { id: field_id, field_name, type: field_type },
});

function addMappings(app: App): void {
  app.get(mapped, (c) => {
    const { session, source } = askedSource(c);
    const rules = rulesOf(session.store, session.account.id, source);
    return c.json(rules.map((rule) => showMapping(rule, rule.target.field_name)));
  });

  app.get(`${mapped}/overridable-fields`, (c) => {
    // Called just for its checks: the request fails without a source that the user may see. The
    // list itself is the same for every source.
    askedSource(c);
    return c.json(
      overridableFields.map(({ id, field_name }): OverridableField => ({
        id,
        field_name,
        type: 'OverridableVeskField',
      })),
    );
  });

  app.get(`${mapped}/variables`, (c) => c.json(variablesOf(askedSource(c).source)));

  // If the field already has a mapping, this mapping stays.
  app.post(mapped, async (c) => {
    const session = signedInAsAdmin(c);
    const { store, account } = session;
    const { guest_reservation_source_id, source_data, ...field } = await body(c, newMapping);
    const source = findSource(session, guest_reservation_source_id);
    const target = targetOf(store, account.id, field) ?? fail(422, 'This field does not exist.');
    // The right side of `??` runs only if no mapping was found. For a field that has one, the sent
    // value is therefore neither stored nor checked against the source.
    const mapping =
      rulesOf(store, account.id, source).find(({ field_id }) => field_id === field.field_id) ??
      store.create(mappings, account.id, {
        ...field,
        source_id: source.id,
        source_data: offered(source, source_data),
      });
    return c.json(showMapping(mapping, target.field_name));
  });

  app.put(mapped, async (c) => {
    const session = signedInAsAdmin(c);
    const input = await body(c, changedMappings);
    const source = findSource(session, input.guest_reservation_source_id);
    // All changes go in together: if the third of five entries fails, the first two are rolled
    // back.
    session.store.transaction(() => {
      for (const { guest_reservation_source_mapping_id: id, source_data } of input.mappings) {
        // The mapping must belong to the source named in the request, because the new value is
        // checked against the variables of that source.
        if (find(session, mappings, id).source_id !== source.id) gone();
        session.store.update(mappings, session.account.id, id, { source_data: offered(source, source_data) });
      }
    });
    return c.json({});
  });
}
