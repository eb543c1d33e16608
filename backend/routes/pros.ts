/*
 * Handles the pros of an account: listing, adding, changing contact details, blocking, and the
 * settings of their teams. Requests are checked by the schemas at the top, then `seenPro` and the
 * role checks decide what the user may reach. Pros leave through `showPro` or the functions built
 * on it, which decide whether contact details are included. Writes that touch several records run
 * in a store transaction.
 */
import { z } from 'zod';
import type { AddressProPriority, BarePro, BlockedPro, ProDetail, ProJob } from '../../src/models/pro.ts';
import type { ServiceCategory } from '../../src/models/service-category.ts';
import type { TeamSetting as ShownSetting } from '../../src/pros/shared/pro-records.ts';
import { body, fail, id, optionalText, text, type App, requiredName } from '../http.ts';
import { blockPro, mayBlock, unblockPro } from '../pros/blocking.ts';
import { moveEverywhere } from '../pros/lists.ts';
import { changeContact, createPro } from '../pros/private-pros.ts';
import { categoryId, proIds, requestedPro, requestedProperty } from '../pros/requested.ts';
import { query } from '../query.ts';
import { email } from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { featureRequests } from '../records/feature-request.ts';
import { jobPros } from '../records/job-pro.ts';
import { jobs, lastJob, nextJob, timeJobs, type TimedJob } from '../records/job.ts';
import { isInUse, proPriorities, type ProPriority } from '../records/pro-priority.ts';
import {
  findPro,
  phoneNumbersOf,
  proBlocks,
  proOfTeam,
  prosOfAccount,
  teams,
  type Pro,
} from '../records/pro.ts';
import { serviceCategories } from '../records/service.ts';
import { teamSettings, type TeamSetting } from '../records/team-setting.ts';
import { find, sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import type { Stored } from '../store.ts';

/**
 * An empty text, null and a missing value all end up as null, for email and phone alike. A phone
 * needs a plus and 7 to 23 digits: "+1234567" passes, "1234567" does not. The rule that one of the
 * two must be filled is added separately, by `contact` and `newPro`.
 */
const contactFields = z.object({
  name: requiredName('Please enter a name.'),
  email: z
    .union([z.literal(''), email], 'Please enter a valid email.')
    .nullish()
    .transform((email) => email || null),
  phone: z
    .string()
    .regex(/^(\+\d{7,23})?$/, 'Please enter a valid phone.')
    .nullish()
    .transform((phone) => phone || null),
});

/**
 * Relies on the transforms above having turned empty texts into null. With an empty email left as
 * it is, `??` would stop there and never look at the phone.
 */
const isReachable = ({ email, phone }: z.output<typeof contactFields>) => !!(email ?? phone);
const unreachable = 'Please enter a valid email or phone number.';
const contact = contactFields.refine(isReachable, unreachable);

const newPro = contactFields
  .extend({
    add_to_address_homekeeper_list: z.object({
      address_id: id.nullish(),
      address_ids: z.array(id).nullish(),
      service_type_ids: z.array(categoryId),
    }),
  })
  .refine(isReachable, unreachable);

/**
 * Takes a number or a text and yields a number: "12" becomes 12, while "1.5" fails as not whole.
 * The minimum length matters, because coercion would turn an empty text into 0.
 */
const wholeFrom = (least: number, message: string) =>
  z
    .union([z.number(), z.string().min(1)], message)
    .pipe(z.coerce.number<number | string>(message).int(message).min(least, message));

/**
 * The key decides which values are valid: the daily limit starts at -1, the autopay limit at 0,
 * and autopay takes a boolean or a text that stands for one.
 */
const teamSetting = z.discriminatedUnion('key', [
  z.object({
    team_id: id,
    key: z.literal('max_scheduled_jobs_per_day'),
    value: wholeFrom(-1, 'Please enter a whole number of jobs.'),
  }),
  z.object({ team_id: id, key: z.literal('payment.autopay'), value: z.union([z.boolean(), z.stringbool()]) }),
  z.object({
    team_id: id,
    key: z.literal('payment.autopay_limit'),
    value: wholeFrom(0, 'Please enter a valid amount.'),
  }),
]);

const path = '/api/v1/customer/homekeepers';
const one = `${path}/:id{[0-9]+}` as const;
const blocks = '/api/v1/customer/blacklisted-homekeepers';

export default function (app: App): void {
  app.get(path, (c) => {
    const session = signedIn(c);
    const wish = query(c, z.object({ exclude_homeekepers_on_address_id: id.optional() }));
    const property = wish.exclude_homeekepers_on_address_id;
    // The ids may include null from slots, which is harmless because no pro has that id.
    const leftOut = property ? prosNotToAdd(session, requestedProperty(session, property)) : [];
    // For a property of their own, a group manager may choose from all pros of the account.
    const listed = prosOfAccount(session.store, session.account.id).filter((pro) =>
      property ? !leftOut.includes(pro.id) : session.seesPro(pro.id),
    );
    // Both maps are built when an include first needs them and then shared by all rows of this
    // request. That way `next_job` and `last_job` group the jobs once, not once per pro.
    let jobsOf: Map<number, TimedJob[]> | undefined;
    let placesOf: Map<number | null, Stored<ProPriority>[]> | undefined;
    return sendList(c, session, listed, {
      view: showProTo,
      includes: {
        // A pro without jobs has no entry in the map. The empty list then leads to null in the
        // answer.
        next_job: ({ id }) => showTime(nextJob((jobsOf ??= jobsByPro(session)).get(id) ?? [])),
        last_job: ({ id }) => showTime(lastJob((jobsOf ??= jobsByPro(session)).get(id) ?? [])),
        address_homekeeper_priorities: ({ id }) =>
          (placesOf ??= placesByPro(session)).get(id)?.map(showPlace) ?? [],
      },
    });
  });

  app.post(path, async (c) => {
    const session = signedIn(c);
    return c.json(showPro(addPro(session, await body(c, newPro))));
  });

  app.post(`${path}/create-many`, async (c) => {
    const session = signedIn(c);
    const { homekeepers } = await body(c, z.object({ homekeepers: z.array(newPro) }));
    // One failing pro undoes the whole batch. `addPro` opens a transaction of its own inside this
    // one, so the store has to allow nesting.
    return c.json(session.store.transaction(() => homekeepers.map((pro) => showPro(addPro(session, pro)))));
  });

  app.put(one, async (c) => {
    const session = signedIn(c);
    const { profile } = await body(c, z.object({ profile: contact }));
    const pro = seenPro(session, requestedPro(session, c.req.param('id')));
    return c.json(showPro(changeContact(session.store, session.account.id, pro, profile)));
  });

  app.get(`${one}/addresses/:addressId{[0-9]+}/details-page`, (c) => {
    const session = signedIn(c);
    // `findPro` may return undefined, which `seenPro` turns into a 404, just like a private pro
    // whom the user may not see.
    const pro = seenPro(session, findPro(session.store, session.account.id, Number(c.req.param('id'))));
    return c.json(showDetail(session, pro, Number(c.req.param('addressId'))));
  });

  app.get(blocks, (c) => {
    const session = signedIn(c);
    return sendList(c, session, session.list(proBlocks), {
      view: ({ id, homekeeper_id }): BlockedPro => {
        const pro = findPro(session.store, session.account.id, homekeeper_id);
        return { id, homekeeper: { id: homekeeper_id, name: pro?.name } };
      },
    });
  });

  app.post(blocks, async (c) => {
    const session = signedIn(c);
    // The role is checked before the body is read, so a user without the right is refused whatever
    // they send.
    session.only(...mayBlock);
    const { homekeeper_ids } = await body(c, z.object({ homekeeper_ids: proIds }));
    session.store.transaction(() => {
      for (const pro of homekeeper_ids) blockPro(c.var, session.account.id, requestedPro(session, pro).id);
    });
    return c.json({});
  });

  app.post(`${blocks}/:id{[0-9]+}/inactivate`, (c) => {
    const session = signedIn(c);
    session.only(...mayBlock);
    // The id in the path is that of the block, not of the pro, so the block is looked up first to
    // learn whom to unblock.
    unblockPro(session.store, session.account.id, find(session, proBlocks, c.req.param('id')).homekeeper_id);
    return c.json({});
  });

  app.get('/api/v1/customer/team-settings', (c) => {
    const session = signedIn(c);
    // `requestedTeam` returns the pro's main team id. Saving files settings under the same id, so
    // reading and writing have to resolve the team in the same way.
    const team = requestedTeam(session, query(c, z.object({ team_id: id })).team_id);
    return c.json(
      session
        .list(teamSettings)
        .filter(({ team_id }) => team_id === team)
        .map(showSetting),
    );
  });

  // Not for group managers: the daily limit and autopay apply to all properties.
  app.put('/api/v1/customer/team-settings', async (c) => {
    const session = signedIn(c);
    session.only('owner', 'admin');
    const { team_id, key, value } = await body(c, teamSetting);
    const account_id = session.account.id;
    // Values of all three keys are stored as text: true becomes "true" and 5 becomes "5". The
    // answer shows that text too.
    const setting = { account_id, team_id: requestedTeam(session, team_id), key, value: String(value) };
    return c.json(showSetting(session.store.put(teamSettings, account_id, setting)));
  });

  app.get('/api/v1/customer/service-types', (c) => c.json(serviceCategories satisfies ServiceCategory[]));

  app.post('/api/v1/customer/feature-requests', async (c) => {
    const session = signedIn(c);
    const { key, note } = await body(c, z.object({ key: text.min(1), note: optionalText }));
    // An account can vote once per key, so the check must come before the record is created.
    if (session.list(featureRequests).some((request) => request.key === key)) {
      fail(422, 'You have already voted on this feature!');
    }
    return c.json(session.store.create(featureRequests, session.account.id, { key, note: note ?? '' }));
  });
}

/**
 * Creates the pro and puts them on the lists of the chosen properties and service types.
 * Everything runs in one transaction, so a refused property leaves no half-added pro behind.
 */
function addPro(session: Session, input: z.output<typeof newPro>): Stored<Pro> {
  const { add_to_address_homekeeper_list: lists, ...details } = input;
  const { store, account } = session;
  // `address_ids` wins whenever it is an array, even an empty one. The single `address_id` counts
  // only if the array is null or missing, and with neither the pro starts without properties.
  const properties = lists.address_ids ?? (lists.address_id ? [lists.address_id] : []);
  return store.transaction(() => {
    const pro = createPro(store, account.id, {
      ...details,
      address_ids: properties.map((property) => requestedProperty(session, property)),
      service_type_ids: lists.service_type_ids,
    });
    // True if `address_ids` names every property of the account. With properties 1, 2 and 3,
    // sending [1, 2] is not enough, and a single `address_id` is not considered. An account
    // without properties passes, because `every` is true for an empty list.
    const isForAll = store.ids(addresses, account.id).every((id) => lists.address_ids?.includes(id));
    if (isForAll) moveEverywhere(store, account.id, pro.id, { is_for_all: true });
    return pro;
  });
}

/** The pro. Fails if the user may not see them. Everybody may see the platform's pros. */
const seenPro = (session: Session, pro: Stored<Pro> | undefined): Stored<Pro> =>
  pro && (!pro.is_private || session.seesPro(pro.id)) ? pro : fail(404, 'This pro does not exist any more.');

/**
 * Finds the pro behind the team first, so that a team is open to exactly those users who may see
 * its pro. An unknown team ends in the same 404.
 */
const requestedTeam = (session: Session, team: number): number =>
  seenPro(session, proOfTeam(session.store, session.account.id, team)).main_team_id;

/** The pros who already work at the property, and the blocked ones. */
const prosNotToAdd = (session: Session, property: number) =>
  [...session.at(property, proPriorities).filter(isInUse), ...session.list(proBlocks)].map(
    ({ homekeeper_id }) => homekeeper_id,
  );

/**
 * Slots have no pro, so they gather under the key null, which no lookup by pro id reaches.
 */
const placesByPro = (session: Session) =>
  Map.groupBy(session.list(proPriorities).filter(isInUse), (place) => place.homekeeper_id);

/** The jobs of each pro, the earliest first. */
function jobsByPro(session: Session): Map<number, TimedJob[]> {
  // A pro who has left a job no longer counts for it, so these shares are dropped before grouping.
  const shares = Map.groupBy(
    session.list(jobPros).filter((share) => !share.left),
    (share) => share.job_id,
  );
  const byPro = new Map<number, TimedJob[]>();
  // A job shared by two pros is added to the list of both. Pushing keeps the order that `timeJobs`
  // returns, so the order of each list depends on it.
  for (const job of timeJobs(session, session.list(jobs))) {
    for (const { homekeeper_id } of shares.get(job.id) ?? []) {
      if (!byPro.has(homekeeper_id)) byPro.set(homekeeper_id, []);
      byPro.get(homekeeper_id)?.push(job);
    }
  }
  return byPro;
}

/** Hides the contact details of the platform's pros, who are only reached through the platform. */
function showPro(pro: Stored<Pro>) {
  const { id, name, first_name, last_name, state, is_private, main_team_id, team_name } = pro;
  // Email and phone are both null for a pro who is not private. `showProTo` and `showDetail` build
  // on this result, so the rule has to stay here.
  const [email, phone] = is_private ? [pro.email, pro.phone] : [null, null];
  return {
    id,
    name,
    first_name,
    last_name,
    email,
    phone,
    state,
    is_private,
    main_team_id,
    team_name,
  } satisfies BarePro;
}

/** Group managers get no contact details of pros who only work at other properties. */
const showProTo = (pro: Stored<Pro>, session: Session): BarePro => ({
  ...showPro(pro),
  ...(!session.seesPro(pro.id) && { email: null, phone: null }),
});

/**
 * Expects a pro who has already passed `seenPro`, since it makes no check of its own.
 */
function showDetail(session: Session, pro: Stored<Pro>, property: number): ProDetail {
  // These fields come from `showPro` and not from `pro`, so that hidden contact details stay
  // hidden here as well. The phone is sent in three fields, all with this value.
  const { id, name, first_name, last_name, email, phone, state } = showPro(pro);
  const { masked_phone_number } = phoneNumbersOf(pro);
  // Places that are no longer in use are still included here, which is why the availability text
  // tests `isInUse`. One place in use, for whichever service type, is enough. Without places the
  // pro counts as not working there.
  const places = session.at(property, proPriorities).filter((place) => place.homekeeper_id === id);
  return {
    homekeeper: {
      id,
      name,
      first_name,
      last_name,
      email,
      phone,
      phone_number: phone,
      masked_phone_number,
      state,
    },
    team: { id: pro.main_team_id, url_suffix: session.get(teams, pro.main_team_id)?.url_suffix ?? null },
    is_private: pro.is_private,
    availability: places.some(isInUse)
      ? `${first_name} is available to serve this property.`
      : `${first_name} does not work at this property.`,
    phone,
    masked_phone_number,
  };
}

function showPlace(place: Stored<ProPriority>): AddressProPriority {
  const { id, address_id, service_type_id, priority, ignore_homekeeper_availability } = place;
  return { id, address_id, service_type_id, priority, ignore_homekeeper_availability };
}

const showSetting = ({ team_id, key, value }: TeamSetting): ShownSetting => ({ team_id, key, value });

/**
 * Turns a missing job into null, so the field stays in the JSON answer instead of being left out.
 */
const showTime = (job: TimedJob | undefined): ProJob | null =>
  job ? { date: job.date, start_time: job.start_time } : null;
