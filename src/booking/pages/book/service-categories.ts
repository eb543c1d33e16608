import { translate } from '~/core/translation/translation-service';
import type { ServiceCategory } from '~/models/service-category';

// Groups the kinds of work for the book page. The back end only has a flat list.

export interface BookingCategory {
  id: string;
  name: string;
  icon: string;
  subcategories: BookingSubcategory[];
}

export interface BookingSubcategory {
  name: string;
  /** The key of the service type. */
  apiKey: string;
  icon: string;
}

export const HOUSE_CLEANING = 'regular_cleaning';

const group = (category: string, icon: string, ...keys: string[]) =>
  keys
    .flatMap((some) => some.split(' '))
    .map((key) => [key, { category, icon: `assets/svg/${icon}.svg` }] as const);

// Not translated: keys. The groups' names are translated when shown.
export const SERVICE_CATEGORY_MAP: ReadonlyMap<string, { category: string; icon: string }> = new Map([
  ...group(
    'Cleaning',
    'brush',
    'regular_cleaning deep_cleaning carpet_cleaning window_washing',
    'pressure_washing pool_cleaning laundry biohazard_cleaning',
  ),
  ...group(
    'Home Repair',
    'hammer',
    'handyman furniture_assembly tv_mounting drywall_repair smart_home',
    'grill_maintenance roof_repair gutter_cleaning roof_inspection inspection',
  ),
  ...group('Landscaping', 'leaf', 'lawn_mowing tree_trimming lawn_garden_care leaf_removal snow_removal'),
  ...group('Hauling', 'car', 'local_moving packing_services furniture_moving junk_removal trash_service'),
  ...group(
    'Plumbing',
    'water',
    'leak_repair drain_cleaning toilet_repair faucet_install water_heater plumbing',
  ),
  ...group('Electrical', 'flash', 'wiring_outlets lighting_install ceiling_fan panel_upgrade'),
  ...group(
    'Painting',
    'color-palette',
    'interior_painting exterior_painting cabinet_painting deck_staining painting',
  ),
  ...group('HVAC', 'thermometer', 'ac_repair heating_repair duct_cleaning thermostat_install'),
  ...group(
    'Pest Control',
    'bug',
    'general_pest termite_treatment rodent_control mosquito_treatment pest_control',
  ),
  ...group('Locksmith', 'key', 'lock_change smart_lock lockout_service locksmith'),
  ...group(
    'Appliance Repair',
    'construct',
    'washer_dryer_repair refrigerator_repair dishwasher_repair oven_stove_repair appliance_repair',
  ),
]);

const OTHER = { category: 'Other', icon: 'assets/svg/construct.svg' };

/** The groups come in the order of their first entries in `types`. */
export function groupServicesByCategory(types: readonly Omit<ServiceCategory, 'id'>[]): BookingCategory[] {
  const groups = new Map<string, BookingCategory>();
  for (const { key, name, icon_url } of types) {
    if (key === 'other') continue;
    const { category, icon } = SERVICE_CATEGORY_MAP.get(key) ?? OTHER;
    const id = category.toLowerCase().replaceAll(/\s+/g, '_');
    const found = groups.get(id) ?? { id, name: category, icon, subcategories: [] };
    found.subcategories.push({
      name: name === 'Regular Cleaning' ? 'House Cleaning' : name,
      apiKey: key,
      icon: icon_url || icon,
    });
    groups.set(id, found);
  }
  return [...groups.values()];
}

/** Also searches the translated names. A group whose own name matches keeps all its kinds of work. */
export function filterCategories(categories: readonly BookingCategory[], search: string): BookingCategory[] {
  const text = search.trim().toLowerCase();
  const matches = ({ name }: { name: string }) =>
    [name, translate(name)].some((wording) => wording.toLowerCase().includes(text));
  return categories
    .map((one) => (matches(one) ? one : { ...one, subcategories: one.subcategories.filter(matches) }))
    .filter(({ subcategories }) => subcategories.length);
}
