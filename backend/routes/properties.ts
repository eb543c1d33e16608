/*
 * Keeps an account's properties, with their prices, their display order and the photos of them and
 * of what is in them. Much of the plain reading and writing is left to `resource`; handlers
 * registered before it on the same paths check the role, prepare or wind down what depends on a
 * property, and pass on with `next`. The order of registration therefore matters. Input goes
 * through `newAddress` or `changeAddress` before it is stored, and `showAddress` adds plans,
 * photos and other derived facts on the way out.
 */
import { z } from 'zod';
import type { AddressSummary, Address as ShownAddress } from '../../src/models/address.ts';
import type { NoTeamAddressService } from '../../src/models/no-team-address-service.ts';
import type { PhotoNote as ShownPhoto } from '../../src/models/photo-note.ts';
import { findCard } from '../checklists/cards.ts';
import { keepLists } from '../checklists/home.ts';
import { now, nowInMs } from '../clock.ts';
import { closePlan } from '../concierge/action-plans.ts';
import { changeTicket } from '../concierge/tickets.ts';
import { upsellTypes } from '../concierge/upsells.ts';
import { mergeCustomValues, showCustomValues } from '../custom-values.ts';
import {
  body,
  customFields,
  fail,
  id,
  optionalFlag,
  optionalNumber,
  optionalText,
  text,
  type App,
  nameText,
} from '../http.ts';
import { cancelJob } from '../jobs/cancelling.ts';
import { fileAddress, keptAddress } from '../outside/object-storage.ts';
import { openFirstLists } from '../pros/first-lists.ts';
import { welcomePro } from '../pros/lists.ts';
import { query } from '../query.ts';
import { addresses, formerAddresses, newAddressAt, timezoneAt, type Address } from '../records/address.ts';
import { toDos } from '../records/checklist.ts';
import { conciergeItems } from '../records/concierge-item.ts';
import { invoices } from '../records/invoice.ts';
import { isOpen, issueReports } from '../records/issue-report.ts';
import { isLow, items, upkeep } from '../records/item.ts';
import { isToCome, jobsAt, lastJob, lostJobsAt, nextJob, type TimedJob } from '../records/job.ts';
import { listings } from '../records/listing.ts';
import { jobRooms, jobToDos } from '../records/job-to-do.ts';
import { conciergeItemOf, notifications } from '../records/notification.ts';
import { photoNotes } from '../records/photo-note.ts';
import { plansAt } from '../records/plan.ts';
import { fullPriceFor, priceOfTier, priceTable, setPrice } from '../records/price.ts';
import { findService } from '../records/service.ts';
import { proRequests, withdrawProRequests } from '../records/pro-request.ts';
import { findPro } from '../records/pro.ts';
import { find, resource, send, type Shown } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import { syncFactsOf } from '../stays/views.ts';
import type { Change, Stored } from '../store.ts';

/**
 * A missing or null value counts as 0 and passes. The limit itself is allowed: `degrees(90)` takes
 * -90 and refuses 90.5.
 */
const degrees = (limit: number) => optionalNumber.refine((value) => Math.abs(value ?? 0) <= limit);

/**
 * The `satisfies` at the end ties these names to the address that the application shows, so a
 * misspelled field does not compile.
 */
const fields = z.object({
  address1: text.min(1, 'Please enter an address.'),
  address2: optionalText,
  city: text,
  zip: text,
  add_state: text,
  country_code: z.string().regex(/^[A-Z]{2}$/, 'Please choose a country.'),
  latitude: degrees(90),
  longitude: degrees(180),
  address_name: nameText.nullish(),
  color: optionalText,
  description: optionalText,
  property_type: optionalText,
  year_built: optionalNumber,
  bed_count: optionalNumber,
  bath_count: optionalNumber,
  living_area_sqft: optionalNumber,
  lot_size_sqft: optionalNumber,
  usdz_url: optionalText,
  wifi_network: optionalText,
  wifi_password: optionalText,
  home_access: optionalText,
  home_close: optionalText,
  paid_parking: optionalFlag,
  parking_spot: optionalText,
  parking_pay_with: optionalText,
  max_parking_cost: optionalNumber,
  parking_notes: optionalText,
  // Some forms use these names for the number of beds and baths.
  bedrooms: optionalNumber,
  bathrooms: optionalNumber,
  custom_fields: customFields,
} satisfies Partial<Record<keyof ShownAddress | 'bedrooms' | 'bathrooms', z.ZodType>>);
type Input = z.output<typeof fields>;

const shown: Shown<Address> = {
  view: showAddress,
  includes: {
    plans: ({ id }, session) => plansAt(session, id),
    next_job: ({ id }, session) => showJob(nextJob(jobsAt(session, id))),
    last_job: ({ id }, session) => showJob(lastJob(jobsAt(session, id))),
    unpaid_invoices_count: ({ id }, session) =>
      session.at(id, invoices).filter((bill) => !bill.full_paid).length,
    open_issues_count: ({ id }, session) => session.at(id, issueReports).filter(isOpen).length,
    low_inventory_count: ({ id }, session) => session.at(id, items).filter(isLow).length,
    maintenance_due_next_month_count: ({ id }, session) => {
      // The end of a span of 30 days of 24 hours, not of a calendar month. ISO dates sort as text
      // in the order of time, so `<` needs no parsing. There is no lower limit, so overdue tasks
      // count too.
      const month = new Date(nowInMs() + 30 * 24 * 60 * 60 * 1000).toISOString();
      return session.at(id, upkeep).filter((task) => task.next_due_date < month).length;
    },
  } satisfies {
    [Field in keyof AddressSummary]?: (property: Stored<Address>, session: Session) => AddressSummary[Field];
  },
  // Properties without a display order come last. For two of them, Infinity minus Infinity is NaN,
  // which is falsy, so the id decides. Ids 7, 5 and 3, where only 7 has an order, come out as 7,
  // 3, 5.
  order: (a, b) => (a.display_order ?? Infinity) - (b.display_order ?? Infinity) || a.id - b.id,
};

const path = '/api/v1/customer/addresses';
const one = `${path}/:id{[0-9]+}`;

export default function (app: App): void {
  // Group managers may neither add nor delete properties.
  app.on(['POST', 'DELETE'], [path, one, `${path}/create-many`], (c, next) => {
    // `only` stops other roles before the later handlers on these paths run. PUT is not in the
    // list, so group managers can still change a property.
    signedIn(c).only('owner', 'admin');
    return next();
  });
  app.delete(one, async (c, next) => {
    const session = signedIn(c);
    const { store, account } = session;
    const { id, ...property } = find(session, addresses, c.req.param('id'));
    // Stands before the transaction, so a property with a plan is refused while its jobs, requests
    // and notifications are still untouched.
    if (plansAt(session, id).length) {
      fail(422, 'This property has a plan. Please cancel the plan first.');
    }
    // Cancels jobs that belong to no plan, such as those of auto-schedule.
    store.transaction(() => {
      // The jobs still to come are picked out before the first is cancelled, so cancelling can't
      // upset the loop.
      for (const job of jobsAt(session, id).filter(isToCome))
        cancelJob(c.var, account.id, { job_id: job.id });
      withdrawProRequests(store, account.id, session.at(id, proRequests));
      for (const task of session.at(id, issueReports)) closePlan(store, account.id, task);
      // Kept in a variable because it is needed twice: to close the tickets, and then to recognise
      // the notifications that lead to them.
      const upsells = session.at(id, conciergeItems).filter(({ type }) => upsellTypes.includes(type));
      for (const item of upsells)
        changeTicket(store, account.id, item.id, { status: 'closed' }, { is_marked_done: true });
      // Removes the notifications whose pages are gone: about the property, its stays and upsells.
      for (const news of session.at(id, notifications))
        if (
          ['address_page', 'guest_reservation_source_page'].includes(news.page_data.name) ||
          upsells.some((item) => item.id === conciergeItemOf(news))
        )
          store.remove(notifications, account.id, news.id);
      keepLists(store, account, id);
      // Keeps a copy of the property before `next` leads on to the deletion. The id was split off
      // above and is stored as address_id, because the copy is a record of its own.
      store.put(formerAddresses, account.id, { ...property, address_id: id });
    });
    return next();
  });
  // Puts the pro whose link the customer followed on the property's lists, even if the property was already entered.
  app.post(path, async (c, next) => {
    const session = signedIn(c);
    const { store, account } = session;
    // homekeeper_id is not a field of a property, so it is split off here. It may be missing, null
    // or unknown, and `pro` is then undefined.
    const { homekeeper_id, ...sent } = await body(c, fields.extend({ homekeeper_id: id.nullish() }));
    const pro = homekeeper_id ? findPro(store, account.id, homekeeper_id) : undefined;
    // Welcomes the pro once for each service type in their listing, or for type 1 alone if they
    // have no listing. It needs the id of a stored property, so for a new one it can only run
    // after `next`.
    const begin = (address_id: number) => {
      if (!pro) return;
      const categories = store.find(listings, String(pro.id))?.service_type_ids ?? [1];
      for (const service_type_id of categories) {
        welcomePro(store, account.id, { address_id, service_type_id }, pro);
      }
    };
    // An existing property is looked for only when a pro was found. Otherwise `known` is undefined
    // and the request goes on to create a property, even at the same address.
    const known = pro && session.list(addresses).find((property) => isSamePlace(property, sent));
    if (known) {
      begin(known.id);
      // A name that was sent replaces the old one; without one, the property keeps the name it
      // has.
      const address_name = sent.address_name ?? known.address_name;
      store.update(addresses, account.id, known.id, { address_name });
      // Answers without calling `next`, so no second property is created. `known` was read before
      // the update, so the new name is laid over it for the answer.
      c.res = send(c, session, { ...known, address_name }, shown);
      return;
    }
    await next();
    // A refused property has no id and must not get any lists.
    if (!c.res.ok) return;
    // The new id is known only from the answer of `resource`. The answer is cloned because a body
    // can be read once, and the original must still reach the customer.
    const property = (await c.res.clone().json()) as Stored<Address>;
    openFirstLists(store, account.id, [property]);
    begin(property.id);
  });
  app.put(one, async (c, next) => {
    const session = signedIn(c);
    const { tier_id } = await body(c, z.object({ tier_id: id.optional() }));
    // A change without a tier goes straight on, also for group managers. Only setting a price
    // needs an owner or admin.
    if (!tier_id) return next();
    session.only('owner', 'admin');
    const address_id = find(session, addresses, c.req.param('id')).id;
    // Checked before `next`, so an unknown tier stops the whole change and not just the price.
    const price = priceOfTier(tier_id) ?? fail(422, 'This price tier does not exist.');
    await next();
    // The price is set only if the rest of the change was accepted.
    if (c.res.ok) setPrice(session.store, session.account.id, { address_id, ...price });
  });
  // Comes after the handlers above so that their `next` leads here. Registered before them, it
  // would answer these requests first and their checks would not run.
  resource(app, path, { kind: addresses, fields, create: newAddress, update: changeAddress, ...shown });

  app.post(`${path}/create-many`, async (c) => {
    const session = signedIn(c);
    const input = await body(c, z.object({ addresses: z.array(fields) }));
    const { store, account } = session;
    // The properties and their first lists are stored together or not at all. The role was already
    // checked by the handler near the top that also covers this path.
    const created = store.transaction(() => {
      const added = input.addresses.map((home) =>
        store.create(addresses, account.id, newAddress(home, session)),
      );
      openFirstLists(store, account.id, added);
      return added;
    });
    return c.json(created.map((address) => showAddress(address, session)));
  });

  app.put(`${path}/update-many`, async (c) => {
    const session = signedIn(c);
    const input = await body(
      c,
      z.object({ addresses: z.array(fields.partial().extend({ address_id: id })) }),
    );
    // If one property in the list can't be found, the changes to those before it are undone as
    // well.
    session.store.transaction(() => {
      for (const { address_id, ...change } of input.addresses) {
        const { id } = find(session, addresses, address_id);
        // Passes a function because `changeAddress` needs the stored property, to fill in
        // coordinates that were left out and to merge the custom fields.
        session.store.update(addresses, session.account.id, id, (address) =>
          changeAddress(change, address, session),
        );
      }
    });
    return c.json({});
  });

  app.put(`${path}/set-addresses-display-order`, async (c) => {
    const session = signedIn(c);
    const { address_ids_in_order } = await body(c, z.object({ address_ids_in_order: z.array(id) }));
    session.store.transaction(() => {
      // The place in the list becomes the display order: [8, 3] gives property 8 the order 0 and
      // property 3 the order 1. Properties that are not in the list keep the order they have.
      for (const [display_order, address_id] of address_ids_in_order.entries()) {
        const { id } = find(session, addresses, address_id);
        session.store.update(addresses, session.account.id, id, { display_order });
      }
    });
    return c.json({});
  });

  app.get('/api/v1/customer/no-team-address-services', (c) => {
    const session = signedIn(c);
    // The name is plural, but a single id is expected.
    const wish = query(c, z.object({ 'filters[address_ids]': id }));
    const property = find(session, addresses, wish['filters[address_ids]']);
    return c.json(priceTable(session, property.id) satisfies NoTeamAddressService[]);
  });

  app.post(`${one}/change-services-prices`, async (c) => {
    const session = signedIn(c);
    session.only('owner', 'admin');
    const property = find(session, addresses, c.req.param('id'));
    // A price may arrive as text: "1200" becomes 1200. Negative prices and fractions are refused.
    const price = z.object({ no_team_address_service_id: id, price: z.coerce.number().int().min(0) });
    const { new_prices } = await body(c, z.object({ new_prices: z.array(price) }));
    const rows = priceTable(session, property.id);
    session.store.transaction(() => {
      for (const { no_team_address_service_id, price: base_price } of new_prices) {
        const row = rows.find((row) => row.id === no_team_address_service_id);
        // A row that is missing or priced later has nothing to change. Because this fails inside
        // the transaction, prices set earlier in the same list are undone.
        if (!row || row.billing_type === 'price_later') {
          fail(422, 'This service has no price that can be changed.');
        }
        // The price is stored under the key of the service, not under the id of its row. The
        // number sent goes through `fullPriceFor` first, so the stored base price need not equal
        // it.
        setPrice(session.store, session.account.id, {
          address_id: property.id,
          key: row.key,
          base_price: fullPriceFor(session, findService(row.key), base_price),
        });
      }
    });
    return c.json({});
  });

  app.post(`${one}/photo-notes`, async (c) => {
    const session = signedIn(c);
    const property = find(session, addresses, c.req.param('id'));
    // Only photos of the property itself are accepted here, so `addPhotoNote` takes object_id as
    // the id of a property. The key is required, since this route takes no photo_url.
    const note = await body(c, z.object({ type: z.enum(propertyPhotos), s3_photo_url_key: text.min(1) }));
    return c.json(addPhotoNote(session, { ...note, object_id: property.id }));
  });

  app.post('/api/v1/customer/photo-notes', async (c) => {
    const session = signedIn(c);
    const input = await body(c, z.object({ photo_notes: z.array(photoNoteFields) }));
    const { origin } = new URL(c.req.url);
    const notes = session.store.transaction(() =>
      input.photo_notes.map((note) =>
        // The server's address may change, so the addresses of its own files are stored without it.
        addPhotoNote(session, { ...note, photo_url: note.photo_url?.replace(origin, '') }),
      ),
    );
    return c.json(notes);
  });

  app.put('/api/v1/customer/photo-notes/:id{[0-9]+}', async (c) => {
    const session = signedIn(c);
    // A caption that is left out or null clears the stored one.
    const { caption } = await body(c, z.object({ caption: optionalText }));
    const { id } = find(session, photoNotes, c.req.param('id'));
    return c.json(
      session.store.update(photoNotes, session.account.id, id, { photo_note_caption: caption ?? null }),
    );
  });

  app.delete('/api/v1/customer/photo-notes/:id{[0-9]+}', (c) => {
    const session = signedIn(c);
    session.store.remove(photoNotes, session.account.id, find(session, photoNotes, c.req.param('id')).id);
    return c.body(null, 204);
  });
}

/** Photos of the property itself. */
const propertyPhotos = ['access', 'closing', 'parking', 'address'] as const;

/** Finds the property of a record with photos, by the note's type. Only people who see the record may see the note. */
const propertyOf: Record<string, (session: Session, id: number) => number | null | undefined> = {
  group: (session, id) => findCard(session, id).address_id,
  // A room can belong to a job or to a checklist. The job's room is tried first, and the card only
  // if there is none.
  room: (session, id) => (session.get(jobRooms, id) ?? findCard(session, id)).address_id,
  // Works like rooms, but with one step more on the checklist side: the to-do leads to its card,
  // and the card to the property.
  task: (session, id) =>
    (session.get(jobToDos, id) ?? findCard(session, find(session, toDos, id).card_id)).address_id,
  room_object: (session, id) => find(session, items, id).address_id,
};

/**
 * The types are read from `propertyOf` while the module loads, so this must stand below it. A type
 * added there is accepted here without further changes.
 */
const photoNoteFields = z.object({
  type: z.enum([...propertyPhotos, ...Object.keys(propertyOf)]),
  object_id: id,
  photo_url: optionalText,
  s3_photo_url_key: optionalText,
  caption: optionalText,
});

/**
 * An uploaded file's key wins over photo_url, and a note with neither is refused. The property is
 * looked up while the new record is being put together, so if that lookup fails, nothing is
 * stored. For the types in `propertyPhotos`, object_id is the property itself.
 */
function addPhotoNote(session: Session, note: z.output<typeof photoNoteFields>): ShownPhoto {
  const { type, object_id, s3_photo_url_key: key, caption } = note;
  return session.store.create(photoNotes, session.account.id, {
    type,
    object_id,
    photo_url: key ? fileAddress(key) : (note.photo_url ?? fail(422, 'This note has no photo.')),
    s3_photo_url_key: key ?? null,
    photo_note_caption: caption ?? null,
    created_by_id: session.user.id,
    created_at: now(),
    address_id: propertyOf[type]
      ? propertyOf[type](session, object_id)
      : find(session, addresses, object_id).id,
  });
}

/**
 * Missing, null and empty count as the same, so an address2 of null matches one that was not sent.
 * Otherwise the text must be equal to the letter, including capitals. The city is not compared.
 */
const isSamePlace = (property: Address, sent: Input): boolean =>
  (['address1', 'address2', 'zip'] as const).every(
    (field) => (property[field] ?? '') === (sent[field] ?? ''),
  );

/**
 * Later entries win: `newAddressAt` supplies the starting values, the input is laid over them, and
 * the fields after that turn what was left out into null. Custom fields are merged into an empty
 * set, as there are no earlier values.
 */
function newAddress(input: Input, session: Session): Address {
  const { latitude = null, longitude = null, custom_fields, ...address } = readInput(input, session);
  return {
    ...newAddressAt({ zip: input.zip, latitude, longitude }),
    ...address,
    address2: address.address2 ?? null,
    address_name: address.address_name ?? null,
    latitude,
    longitude,
    custom_fields: mergeCustomValues(session, 'Address', {}, custom_fields),
  };
}

/**
 * Coordinates that were left out fall back to the stored ones, while a null that was sent replaces
 * them, because defaults apply only to undefined. Without this, a change of name alone would look
 * like a move.
 */
function changeAddress(input: Partial<Input>, address: Stored<Address>, session: Session): Change<Address> {
  const {
    latitude = address.latitude,
    longitude = address.longitude,
    custom_fields,
    ...change
  } = readInput(input, session);
  const moved = latitude !== address.latitude || longitude !== address.longitude;
  // The time zone is worked out again only after a move, so other changes keep the stored one.
  const timezone = moved ? timezoneAt(latitude, longitude) : address.timezone;
  // A move within the same time zone leaves the clocks alone. Callers can't treat this function as
  // a mere conversion, since this line also changes the store.
  if (timezone !== address.timezone) session.store.changeClocks(session.account.id, address.id);
  return {
    ...change,
    latitude,
    longitude,
    timezone,
    custom_fields: mergeCustomValues(session, 'Address', address.custom_fields, custom_fields),
  };
}

/**
 * Brings the two sets of names for beds and baths together. bed_count wins if it was sent: 3 with
 * bedrooms 2 gives 3, and null with bedrooms 2 stays null. Only when bed_count is missing does
 * bedrooms count, here giving 2.
 */
function readInput<T extends Partial<Input>>({ bedrooms, bathrooms, ...input }: T, { store }: Session) {
  // Null means an emptied count.
  const { bed_count = bedrooms, bath_count = bathrooms } = input;
  // `&&` passes a missing or null usdz_url through as it is, so `keptAddress` gets only an address
  // that was really sent.
  return { ...input, bed_count, bath_count, usdz_url: input.usdz_url && keptAddress(store, input.usdz_url) };
}

function showAddress(address: Stored<Address>, session: Session): ShownAddress {
  // Only the first plan fills the single plan fields below. Without a plan it is null, and the
  // fields fall back to null, or to false for is_private.
  const [plan = null] = plansAt(session, address.id);
  return {
    ...address,
    ...syncFactsOf(session, address.id),
    custom_fields: showCustomValues(session, 'Address', address),
    photo_notes: session.at(address.id, photoNotes).filter((note) => note.object_id === address.id),
    plan,
    plan_frequency: plan?.plan_frequency ?? null,
    plan_type: plan?.plan_frequency ?? null,
    formatted_plan_with_weekdays_and_times: plan?.formatted_plan_with_weekdays_and_times ?? null,
    service_type: plan?.service_type ?? null,
    is_private: plan?.is_private ?? false,
    team: plan?.team ?? null,
    lost_jobs: lostJobsAt(session.store, session.account.id, address.id).map(
      ({ booking_id, date, service_type_key }) => ({ booking_id, date, service_type_key }),
    ),
  };
}

/**
 * Gives null for a missing job, because JSON drops undefined and the field would vanish from the
 * answer.
 */
const showJob = (job: TimedJob | undefined) =>
  job ? { id: job.id, date: job.date, is_private: job.is_private } : null;
