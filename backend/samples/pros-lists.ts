/*
 * Adds more pros to the rental account, then arranges their lists and stores what the account asks
 * of new pros. The pros are created for every rental property first, because the garden list is
 * built from the places they hold there. List changes go through the functions for pros' lists,
 * while the criteria are saved as plain text in metadata.
 */
import { proSignsUp } from '../outside/pros.ts';
import { blockPro } from '../pros/blocking.ts';
import { addToList, openList, saveList, switchSlot } from '../pros/lists.ts';
import { createPro } from '../pros/private-pros.ts';
import { metadata } from '../records/metadata.ts';
import { teamSettings } from '../records/team-setting.ts';
import { named, Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';
import { samplePros } from './pros.ts';

/**
 * These three numbers are ids of service types, used both when a pro is created and when a list is
 * opened or changed.
 */
const windows = 15;
const garden = 21;
const pests = 27;

const people = {
  ivy: ['Ivy Nakamura', garden],
  diego: ['Diego Fuentes', garden],
  paula: ['Paula Novak', garden],
  felix: ['Felix Whitaker', garden],
  kofi: ['Kofi Mensah', garden],
  greta: ['Greta Olsen', garden],
  wanda: ['Wanda Pruitt', pests],
  derek: ['Derek Stone', windows],
} satisfies Record<string, [name: string, category: number]>;

/** More pros of the rental account, for all its properties. Wanda has not signed up yet, and Derek is blocked. */
export const sampleMorePros = new Sample((context) => {
  const { store, need } = context;
  const { account_id } = need(sampleAccounts).rental;
  const properties = Object.values(need(sampleProperties).rental);
  const { rosa } = need(samplePros).rental;

  // The index becomes the last digit of the phone number, which keeps the numbers different and of
  // equal length for up to ten people. Only the first space of a name is replaced in the email
  // address, so a name should have exactly two parts.
  const team = named(people, ([name, category], index) => {
    const pro = createPro(store, account_id, {
      name,
      email: `${name.toLowerCase().replace(' ', '.')}@example.com`,
      phone: `+1619555011${index}`,
      address_ids: properties.map(({ id }) => id),
      service_type_ids: [category],
    });
    // The pest control pro is returned as created. The others are returned as they are after
    // signing up.
    return category === pests ? pro : proSignsUp(context, account_id, { homekeeper_id: pro.id });
  });
  // Blocking comes last, after the pro has been created and has signed up.
  blockPro(context, account_id, team.derek.id);

  // Puts a cleaning pro on the window lists of the San Diego properties, where the only other
  // window pro added here is blocked.
  for (const { id } of properties.filter(({ city }) => city === 'San Diego')) {
    addToList(store, account_id, { address_id: id, service_type_id: windows }, rosa);
  }
  // The limit applies to the pro's main team, and its value is stored as text.
  store.put(teamSettings, account_id, {
    account_id,
    team_id: rosa.main_team_id,
    key: 'max_scheduled_jobs_per_day',
    value: '8',
  });
  return team;
});

/** Garden care has a group, an auto-assigned pro and approved pros at Sunset Loft, and no new pros at La Jolla. */
export const sampleProLists = new Sample(({ store, need }) => {
  const { account_id } = need(sampleAccounts).rental;
  const { sunsetLoft, laJollaCottage } = need(sampleProperties).rental;
  const { ivy, diego, paula, felix, kofi, greta } = need(sampleMorePros);

  const list = { address_id: sunsetLoft.id, service_type_id: garden };
  // Read before saving, because saveList takes the ids of the places that are already on the list.
  const places = openList(store, account_id, list).favorited;
  // Finds the place that a pro already holds, or the one without a pro when null is passed. The id
  // is 0 if there is none. The comparison with felix is by object, so the same object from
  // sampleMorePros must be passed.
  const entry = (pro: { id: number } | null, priority: number | null = null) => ({
    id: places.find(({ homekeeper_id }) => homekeeper_id === (pro?.id ?? null))?.id ?? 0,
    priority,
    ignore_homekeeper_availability: pro === felix,
  });
  // Two pros share priority 2, which makes them a group. The place without a pro comes after all
  // the named ones, and approved pros have no priority.
  saveList(store, account_id, list, {
    favorited: [entry(ivy, 1), entry(diego, 2), entry(paula, 2), entry(felix, 3), entry(null, 4)],
    approved: [entry(kofi), entry(greta)],
    blocked: [],
  });
  switchSlot(store, account_id, { address_id: laJollaCottage.id, service_type_id: garden }, false);
});

/** What a new pro must bring: at Sunset Loft as one text, and at La Jolla as older versions stored it. */
export const sampleNewProCriteria = new Sample(({ store, need }) => {
  const { account_id } = need(sampleAccounts).rental;
  const { sunsetLoft, laJollaCottage } = need(sampleProperties).rental;
  // The sections carry no labels, so their order tells them apart. Commas separate entries within
  // a section, which is why several values inside parentheses are split by a bar instead.
  const sections = [
    'Insurance,Background check(certification),Equipment(ecoFriendly)',
    'Licenses(City business license),Quality Certification,nonCompliantHandling(flag)',
    'Google,Yelp,VESK',
    'premium',
    'minRating(4.5),minReviews(25)',
    'yearsExperience(5)',
    'sameDay(true),weekends(true),holidays(false),timeSlots(morning|afternoon)',
    'languages(english|spanish),photoDocumentation(true),realTimeUpdates(false)',
    'liabilityMinimum(1000000),workersComp(true)',
    'searchRadius(25),autoAccept(manual),negativeKeywords()',
  ];
  // Each name ends in the property's id, so one account can hold criteria for many properties. The
  // first entry joins all sections with two semicolons, while the older form has one entry for
  // each section.
  const values = {
    [`findNewProSettings${sunsetLoft.id}`]: sections.join(';;'),
    [`findNewProsTemplate${laJollaCottage.id}`]: 'budget',
    [`findNewProsQuality${laJollaCottage.id}`]: 'minRating(3.5),minReviews(5)',
    [`findNewProsRequirements${laJollaCottage.id}`]: 'Insurance',
    [`findNewProsSources${laJollaCottage.id}`]: 'Google,Nextdoor',
  };
  for (const [name, value] of Object.entries(values))
    store.put(metadata, account_id, { account_id, name, value });
});
