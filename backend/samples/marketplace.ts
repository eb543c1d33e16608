/*
 * Fills the marketplace with pros under the platform's account. Rows of people become a pro with a
 * team, plus a listing that starts from shared defaults and takes the row's own exceptions. Pros
 * of the sample accounts are listed as well unless they are private, so samplePros is needed
 * first.
 */
import { DateTime } from 'luxon';
import { isoDate } from '../jobs/times.ts';
import { listings, type Listing } from '../records/listing.ts';
import { pros, teams } from '../records/pro.ts';
import { serviceCategories } from '../records/service.ts';
import { named, Sample } from '../sample.ts';
import { platform } from '../store.ts';
import { samplePros } from './pros.ts';

// A region is the first three digits of a zip code. No pro serves Alaska, whose codes begin with 995.
const east: Listing['regions'] = [1, 399];
const central: Listing['regions'] = [400, 799];
const west: Listing['regions'] = [800, 994];
/**
 * Spans the three ranges above, which follow on from each other without a gap: 399 to 400 and 799
 * to 800.
 */
const everywhere: Listing['regions'] = [1, 994];

/**
 * Defaults for a listing. The omitted fields have no sensible default, so list has to supply them.
 */
const usual: Omit<Listing, 'homekeeper_id' | 'regions' | 'rating'> = {
  service_type_ids: [1],
  weekdays: [1, 2, 3, 4, 5, 6, 7],
  hours: ['08:00', '18:00'],
  minimum_rate: 4500,
  busy_until: null,
};
const notOnSundays = { weekdays: [1, 2, 3, 4, 5, 6], hours: ['08:00', '21:00'] } satisfies Partial<Listing>;
const evenings = { hours: ['11:00', '23:00'], minimum_rate: 4000 } satisfies Partial<Listing>;
/**
 * Covers every service category but the first in the list.
 */
const trades = { service_type_ids: serviceCategories.slice(1).map(({ id }) => id), minimum_rate: 6000 };

type Person = [name: string, regions: Listing['regions'], rating: number, more?: Partial<Listing>];

/**
 * The order of the rows matters, because a row's position goes into the phone number. Felix's date
 * is worked out once, when the module loads.
 */
const people = {
  ingrid: ['Ingrid Olsen', west, 4.9],
  mateo: ['Mateo Ruiz', west, 4.7, notOnSundays],
  tasha: ['Tasha Green', west, 4.4, evenings],
  wen: ['Wen Liu', west, 4.1],
  pavel: ['Pavel Novak', west, 3.8, evenings],
  sofia: ['Sofia Marchetti', west, 5, { minimum_rate: 6400 }],
  felix: ['Felix Adeyemi', west, 4.8, { busy_until: isoDate(DateTime.now().plus({ years: 1 })) }],
  june: ['June Whitaker', central, 4.9],
  andre: ['Andre Boudreaux', central, 4.6, notOnSundays],
  leila: ['Leila Farouk', central, 4.3, evenings],
  colin: ['Colin Byrne', central, 4],
  maren: ['Maren Vogel', east, 4.8],
  dev: ['Dev Malhotra', east, 4.7, notOnSundays],
  yolanda: ['Yolanda Pierce', east, 4.2, evenings],
  sam: ['Sam Tierney', east, 3.9],
  gus: ['Gus Lindgren', everywhere, 4.8, trades],
  noor: ['Noor Rahimi', everywhere, 4.3, { ...trades, ...notOnSundays }],
} satisfies Record<string, Person>;

/** The platform's pros, by first name. Sofia's rate is above the usual prices, and Felix is fully booked. */
export const sampleMarketplace = new Sample(({ store, need }) => {
  // Expects a name of two words; further words would be dropped from last_name. The position fills
  // the last four digits of the phone, so 3 gives 0103 and Carla's 99 gives 0199, well clear of
  // the rows above.
  const addPro = (name: string, position: number, is_private = false) => {
    const [first_name = '', last_name = ''] = name.split(' ');
    const url_suffix = `${first_name}-${last_name}`.toLowerCase();
    return store.create(pros, platform, {
      name,
      first_name,
      last_name,
      email: `${url_suffix}@example.com`,
      phone: `+1202555${String(100 + position).padStart(4, '0')}`,
      state: 'active',
      is_private,
      main_team_id: store.create(teams, platform, { url_suffix }).id,
      team_name: `${last_name} Home Services`,
    });
  };
  // `more` is spread last, so a row's exceptions win over the defaults.
  const list = (pro: { id: number }, regions: Listing['regions'], rating: number, more?: Partial<Listing>) =>
    store.create(listings, platform, { ...usual, homekeeper_id: pro.id, regions, rating, ...more });

  const listed = named(people, ([name, regions, rating, more]: Person, position) => {
    const pro = addPro(name, position);
    list(pro, regions, rating, more);
    return pro;
  });
  // Pros who only work for one of the sample accounts.
  for (const pro of Object.values(need(samplePros)).flatMap((team) => Object.values(team))) {
    if (!pro.is_private) list(pro, everywhere, 4.7);
  }
  // Carla is not on the marketplace: her customers come through her own link.
  return { ...listed, carla: addPro('Carla Mendes', 99, true) };
});
