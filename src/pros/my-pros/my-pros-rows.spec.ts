/*
 * Checks building, searching, sorting and opening with three pros, whose properties and services
 * are written as short texts. The same rows serve the search and sort cases, so the expected
 * results are orders of the names "cy", "Al" and "Bo".
 */
import type { Address } from '~/models/address';
import type { Pro } from '~/models/pro';
import type { TableSort } from '~/ui-kit/layout/table/table-sort';
import {
  applyFilters,
  buildRows,
  listToOpen,
  type MyProsRow,
  type ProFilters,
  sortPros,
} from './my-pros-rows';

/**
 * Two properties share the name "Loft", to show that a name appears once, and the second has no
 * name, so its address is used.
 */
const properties = [
  { id: 1, address_name: 'Loft' },
  { id: 2, address_name: null, address1: '5 Elm St' },
  { id: 3, address_name: 'Loft' },
] as Address[];
const categories = [
  { id: 1, key: 'regular_cleaning', name: 'Regular Cleaning', icon_url: null },
  { id: 12, key: 'pool_cleaning', name: 'Pool', icon_url: null },
];

/** The places are written "property:category". */
function pro(name: string, places: string, next?: string): Pro {
  const [date, start_time] = next?.split(' ') ?? [];
  // `match` returns null for an empty text, so a pro without places gets an empty list.
  const address_homekeeper_priorities = (places.match(/\S+/g) ?? []).map((place) => {
    const [address_id, service_type_id] = place.split(':').map(Number);
    return { address_id, service_type_id };
  });
  return {
    name,
    address_homekeeper_priorities,
    last_job: null,
    next_job: next ? { date, start_time } : null,
  } as Pro;
}

/**
 * Frozen, so a function that sorted these rows in place would throw instead of silently changing
 * the later cases. Property 9 and category 77 exist nowhere and must vanish from the cells.
 */
const rows = Object.freeze(
  buildRows(
    [
      pro('cy', '1:1 3:1 9:12', '2099-03-02 14:00'),
      pro('Al', '2:12 2:77'),
      pro('Bo', '2:1', '2099-03-02 09:30'),
    ],
    properties,
    categories,
  ),
);
const names = (shown: MyProsRow[]) => shown.map((row) => row.Name.value).join(' ');

it('names each property and service once, and leaves out what it does not know', () => {
  const texts = rows.map((row) =>
    [...row.Properties, ...row.Services, row['Next Job']].map(({ value }) => value),
  );
  expect(texts).toEqual([
    ['Loft', 'Cleaning', 'Pool', 'Mar 2 2:00pm'],
    ['5 Elm St', 'Pool', ''],
    ['5 Elm St', 'Cleaning', 'Mar 2 9:30am'],
  ]);
});

// One letter is too short and finds everyone. "elm" alone would find Al and Bo, and the service
// leaves Bo. Two ticked properties widen the result, while a property with a service narrows it.
it.each<[string, Partial<ProFilters>, string]>([
  ['z', {}, 'cy Al Bo'],
  ['CLE', {}, 'cy Bo'],
  ['al', {}, 'Al'],
  ['elm', { service: ['Cleaning'] }, 'Bo'],
  ['', { property: ['Loft', '5 Elm St'] }, 'cy Al Bo'],
  ['', { property: ['5 Elm St'], service: ['Pool'] }, 'Al'],
])('finds "%s" with %j', (search, filters, found) => {
  expect(names(applyFilters(rows, search, { property: [], service: [], ...filters }))).toBe(found);
});

// Al has no next job, so Al comes first when ascending and last when descending.
it.each<[string, TableSort['direction'], string]>([
  ['', '', 'cy Al Bo'],
  ['Name', 'desc', 'cy Bo Al'],
  ['Name', '', 'Al Bo cy'],
  ['Properties', 'asc', 'Al Bo cy'],
  ['Next Job', 'asc', 'Al Bo cy'],
  ['Next Job', 'desc', 'cy Bo Al'],
  ['Next Job', '', 'cy Bo Al'],
])('sorts by "%s" "%s"', (active, direction, order) => {
  expect(names(sortPros(rows, { active, direction }))).toBe(order);
});

// In the third case property 2 is not among the places, so the first place decides: property 3,
// with its last category, 52.
it.each([
  ['1:1 2:12 2:52', 2, 52],
  ['2:1 2:12', 2, 1],
  ['3:12 1:1 3:52', 3, 52],
  ['', undefined, undefined],
])('opens a pro of %s from property 2', (places, addressId, categoryId) => {
  expect(listToOpen(pro('Al', places), 2)).toEqual({ addressId, categoryId });
});
