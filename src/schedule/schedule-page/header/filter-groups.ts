import { nameOf } from '~/core/format/name-of';
import { titleCase } from '~/core/format/title-case';
import { translate } from '~/core/translation/translation-service';
import type { Address } from '~/models/address';
import type { Pro } from '~/models/pro';
import type { FilterGroup, FilterItem } from '~/ui-kit/layout/filter-tree/filter-group';
import { type ScheduleFilters, STATUS_FILTERS } from '../../calendar/schedule-filters';
import { categoriesImages } from '../../categories-images';

const TYPES = [
  { value: 'job', label: 'Job' },
  { value: 'reservation', label: 'Reservation' },
];

/** The groups of filters for the schedule. */
export function filterGroups(
  properties: readonly Address[],
  pros: readonly Pro[],
  chosen: ScheduleFilters,
): FilterGroup<keyof ScheduleFilters>[] {
  const word = ({ value, label }: { value: string; label: string }) => ({ value, name: translate(label) });
  const services = Object.entries(categoriesImages).map(([value, image]) => ({
    value,
    image,
    name: translate(titleCase(value.replaceAll('_', ' '))),
  }));
  const propertiesBy = (field: 'address1' | 'address_name') =>
    properties.flatMap(({ id, color, [field]: name }) =>
      name ? { value: id, name: titleCase(name), color } : [],
    );
  const people = pros.map((pro) => ({ value: pro.id, name: titleCase(nameOf(pro)) }));

  return [
    {
      key: 'status',
      name: 'Status',
      image: icon('flag'),
      items: orUnknown(STATUS_FILTERS.map(word), chosen.status),
    },
    { key: 'type', name: 'Type', image: icon('shapes'), items: orUnknown(TYPES.map(word), chosen.type) },
    { key: 'service', name: 'Service', image: icon('build'), items: orUnknown(services, chosen.service) },
    { key: 'address', name: 'Address', image: icon('home'), items: propertiesBy('address1') },
    { key: 'propertyName', name: 'Property Name', image: icon('home'), items: propertiesBy('address_name') },
    { key: 'pro', name: 'Pro', image: icon('person'), items: people },
  ];
}

/**
 * Removes deleted properties and pros: they would hide everything, and have no chip to remove them by. Returns the same
 * object if nothing is removed, for example before the lists are read.
 */
export function withoutGone(
  filters: ScheduleFilters,
  properties: readonly Address[] | undefined,
  pros: readonly Pro[] | undefined,
): ScheduleFilters {
  const among = (ids: readonly number[], records: readonly { id: number }[] | undefined) =>
    records ? ids.filter((id) => records.some((record) => record.id === id)) : ids;
  const left = {
    address: among(filters.address, properties),
    propertyName: among(
      filters.propertyName,
      properties?.filter((property) => property.address_name),
    ),
    pro: among(filters.pro, pros),
  };
  const count = ({ address, propertyName, pro }: typeof left) =>
    address.length + propertyName.length + pro.length;
  return count(left) === count(filters) ? filters : { ...filters, ...left };
}

const icon = (name: string) => `assets/svg/${name}.svg`;

/** Adds a chip for words that another version has stored. */
function orUnknown(items: FilterItem[], chosen: readonly string[]): FilterItem[] {
  const unknown = chosen.filter((value) => !items.some((item) => item.value === value));
  return [...items, ...unknown.map((value) => ({ value, name: titleCase(String(value)) }))];
}
