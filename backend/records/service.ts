/** The kinds of work that can be booked, by key. */
export interface ServiceCategory {
  id: number;
  key: string;
  name: string;
  icon_url: string;
}

const category = (id: number, key: string, name: string, icon: string): ServiceCategory => ({
  id,
  key,
  name,
  icon_url: `/assets/svg/${icon}.svg`,
});

export const serviceCategories = [
  category(1, 'regular_cleaning', 'Regular Cleaning', 'sparkles'),
  category(12, 'pool_cleaning', 'Pool Cleaning', 'water'),
  category(14, 'carpet_cleaning', 'Carpet Cleaning', 'grid'),
  category(15, 'window_washing', 'Window Washing', 'browsers'),
  category(21, 'lawn_garden_care', 'Lawn & Garden Care', 'leaf'),
  category(24, 'junk_removal', 'Junk Removal', 'cube'),
  category(27, 'pest_control', 'Pest Control', 'bug'),
  category(31, 'pressure_washing', 'Pressure Washing', 'rainy'),
  category(33, 'tree_trimming', 'Tree Trimming', 'cut'),
  category(40, 'inspection', 'Inspection', 'clipboard'),
  category(52, 'handyman', 'Handyman', 'hammer'),
  category(58, 'locksmith', 'Locksmith', 'key'),
  category(61, 'painting', 'Painting', 'color-palette'),
  category(66, 'grill_maintenance', 'Grill Maintenance', 'flame'),
  category(70, 'biohazard_cleaning', 'Biohazard Cleaning', 'warning'),
  category(74, 'plumbing', 'Plumbing', 'water'),
  category(79, 'appliance_repair', 'Appliance Repair', 'construct'),
  category(108, 'trash_service', 'Trash Service', 'trash'),
  category(141, 'laundry', 'Laundry', 'shirt'),
];

/** What is booked: a category and how long it takes. */
export interface Service {
  key: string;
  name: string;
  duration_in_minutes: number;
  /** How many pros do it together. One, unless said. */
  pros?: number;
  category: ServiceCategory;
}

const cleaning = serviceCategories.slice(0, 1);
const lengths: [string, string, number][] = [
  ['one_hour', '1 hour cleaning', 60],
  ['two_and_a_half_hours', '2.5 hour cleaning', 150],
  ['four_hours', '4 hour cleaning', 240],
];

export const services: Service[] = [
  ...cleaning.flatMap((category) =>
    lengths.map(([key, name, minutes]) => ({
      key: `${category.key}.${key}`,
      name,
      duration_in_minutes: minutes,
      category,
    })),
  ),
  ...serviceCategories.slice(1).map((category) => ({
    key: `${category.key}.one_hour`,
    name: category.name,
    duration_in_minutes: 60,
    category,
  })),
  ...cleaning.flatMap((category) =>
    lengths.map(([key, name, minutes]) => ({
      key: `${category.key}.turnover_${key}`,
      name: `${name} (2 Pros)`,
      duration_in_minutes: minutes,
      pros: 2,
      category,
    })),
  ),
];

export function findService(key: string): Service {
  const service = services.find((service) => service.key === key);
  if (!service) throw new Error(`There is no service "${key}".`);
  return service;
}
