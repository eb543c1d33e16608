/*
 * Turns pros into table rows and works on those rows: filter choices, search, sorting and export.
 * Property and service ids are resolved to names when the rows are built, and from then on
 * everything compares names, so equal names act as one. The functions keep no state and return new
 * arrays or rows, leaving the given ones as they were.
 */
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { translate } from '~/core/translation/translation-service';
import { NO_COLOR } from '~/core/util/hex-color';
import type { Address } from '~/models/address';
import type { Pro, ProJob } from '~/models/pro';
import { categoryName, CLEANING_CATEGORY_ID, type ServiceCategory } from '~/models/service-category';
import type { FilterGroup } from '~/ui-kit/layout/filter-tree/filter-group';
import type { TableCell, TableItem, TableRow } from '~/ui-kit/layout/table/table-cell';
import { sortRows, type TableSort } from '~/ui-kit/layout/table/table-sort';
import type { ListName } from '../list-choice';
import { propertyName } from '../shared/pro-places';

/**
 * Apart from `last-column`, each entry is also a key of `MyProsRow`, so the two have to be renamed
 * together.
 */
export const COLUMNS = ['Name', 'Properties', 'Services', 'Last Job', 'Next Job', 'last-column'];

const SHORTEST_SEARCH = 2;

export interface NamedItem extends TableItem {
  value: string;
}

interface JobCell extends NamedItem {
  /** Date and time as a text to sort by; empty without a job. */
  start: string;
}

/**
 * `pro` is kept beside the cells, because opening a pro needs the ids of the places, which the
 * cells no longer hold in full.
 */
export interface MyProsRow {
  id: number;
  pro: Pro;
  Name: NamedItem & TableCell;
  Properties: NamedItem[];
  Services: NamedItem[];
  'Last Job': JobCell;
  'Next Job': JobCell;
}

/** The ticked names of each filter. */
export type ProFilters = Record<'property' | 'service', readonly string[]>;

export function buildRows(
  pros: readonly Pro[],
  properties: readonly Address[],
  categories: readonly ServiceCategory[],
): MyProsRow[] {
  // `||` also replaces an empty colour, which `??` would let through.
  const propertyItems = new Map(
    properties.map((property) => [
      property.id,
      { value: propertyName(property), color: property.color || NO_COLOR, addressId: property.id },
    ]),
  );
  const serviceItems = new Map(
    categories.map((category) => [
      category.id,
      { value: translate(categoryName(category)), icon: category.icon_url },
    ]),
  );
  return pros.map((pro) => {
    const places = pro.address_homekeeper_priorities;
    return {
      id: pro.id,
      pro,
      Name: { value: pro.name, initials: true },
      Properties: distinct(places.flatMap((place) => propertyItems.get(place.address_id) ?? [])),
      Services: distinct(places.flatMap((place) => serviceItems.get(place.service_type_id) ?? [])),
      'Last Job': jobCell(pro.last_job),
      'Next Job': jobCell(pro.next_job),
    };
  });
}

/** The first item of each name. */
function distinct(items: NamedItem[]): NamedItem[] {
  const seen = new Set<string>();
  // `add` returns the set, which is truthy, so the first item of a name is recorded and kept in
  // one step. Of two properties named "Loft", the colour and the id of the first remain.
  return items.filter(({ value }) => !seen.has(value) && seen.add(value));
}

function jobCell(job: ProJob | null): JobCell {
  if (!job) return { value: '', start: '' };
  const value = `${formatDateTime(job.date, 'MMM d')} ${formatDateTime(job.start_time, 'h:mma')}`;
  // The shown text would sort by the month's name. Date before time, as in the data, sorts by when
  // the job starts, with 09:30 before 14:00.
  return { value, start: `${job.date} ${job.start_time}` };
}

export function buildFilterItems(rows: readonly MyProsRow[]): FilterGroup<keyof ProFilters>[] {
  // The name is also the value, so a single tick on "Loft" finds the pros of all properties with
  // that name.
  const itemsOf = (column: 'Properties' | 'Services') =>
    distinct(rows.flatMap((row) => row[column])).map(({ value }) => ({ name: value, value }));
  return [
    { key: 'property', name: 'Properties', image: 'assets/svg/home.svg', items: itemsOf('Properties') },
    { key: 'service', name: 'Services', image: 'assets/svg/build.svg', items: itemsOf('Services') },
  ];
}

export function applyFilters(rows: readonly MyProsRow[], search: string, filters: ProFilters): MyProsRow[] {
  // Both sides are put in lower case, so "CLE" finds "Cleaning". A text of fewer than two
  // characters lets every row pass.
  const text = search.toLowerCase();
  const isFound = (row: MyProsRow) =>
    text.length < SHORTEST_SEARCH ||
    [row.Name, ...row.Properties, ...row.Services].some(({ value }) => value.toLowerCase().includes(text));
  // Within one filter a single match is enough, and the two filters must both hold. A filter with
  // no ticks lets every row pass.
  const hasAny = (items: NamedItem[], ticked: readonly string[]) =>
    !ticked.length || items.some(({ value }) => ticked.includes(value));
  return rows.filter(
    (row) =>
      isFound(row) && hasAny(row.Properties, filters.property) && hasAny(row.Services, filters.service),
  );
}

/** Without a direction, jobs begin with the latest, and everything else ascends. */
export function sortPros(rows: readonly MyProsRow[], { active, direction }: TableSort): MyProsRow[] {
  // Returns a copy, so the caller can change the result without touching the given rows.
  if (!active) return [...rows];
  if (active !== 'Last Job' && active !== 'Next Job')
    return sortRows(rows, { active, direction: direction || 'asc' });
  // An empty direction counts as descending here. Rows without a job have an empty `start`, which
  // comes before any date, so they end up last, or first when ascending.
  const sign = direction === 'asc' ? 1 : -1;
  return rows.toSorted((a, b) => sign * a[active].start.localeCompare(b[active].start));
}

/** The row for a file, where each cell holds a single text. */
export function exportedRow(row: MyProsRow): TableRow {
  // Two properties become one cell such as "Loft, 5 Elm St".
  const joined = (items: NamedItem[]) => ({ value: items.map(({ value }) => value).join(', ') });
  return { ...row, Properties: joined(row.Properties), Services: joined(row.Services) };
}

/**
 * The list with which a pro's page opens: at the current property or else the pro's first, for cleaning or else other
 * work.
 */
export function listToOpen(pro: Pro, currentId: number | null): Partial<ListName> {
  // For places 1:12, 2:12 and 2:52, written as property and category, and property 2 current, the
  // result is property 2 with category 52: no cleaning there, so the last one counts. Without
  // places, both values are undefined.
  const places = pro.address_homekeeper_priorities;
  const addressId = (places.find((place) => place.address_id === currentId) ?? places[0])?.address_id;
  const categories = places
    .filter((place) => place.address_id === addressId)
    .map((place) => place.service_type_id);
  return { addressId, categoryId: categories.find((id) => id === CLEANING_CATEGORY_ID) ?? categories.at(-1) };
}
