/** A kind of work that can be booked. */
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

export const cleaning = category(1, 'regular_cleaning', 'Regular Cleaning', 'sparkles');

export const serviceCategories = [
  cleaning,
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

/** What a customer books: a category and a duration. */
export interface Service {
  key: string;
  name: string;
  duration_in_minutes: number;
  /** How many pros do the work together. By default one. */
  pros?: number;
  category: ServiceCategory;
  /** The usual price in cents. Without it, the pro names the price after the job. */
  price?: number;
  /** Whether the price is for one hour, which is also the shortest booking. */
  is_hourly?: true;
  /** Whether the service can't be booked as a plan. */
  is_single?: true;
  description?: string;
}

function inCategory(key: string, service: Omit<Service, 'key' | 'category'>): Service {
  const category = serviceCategories.find((one) => key.startsWith(`${one.key}.`));
  if (!category) throw new Error(`The service "${key}" has no category.`);
  return { key, category, ...service };
}

const lengths: [key: string, name: string, minutes: number, description: string][] = [
  ['one_hour', '1 hour cleaning', 60, 'A quick clean, best for focused needs or small homes.'],
  ['two_and_a_half_hours', '2.5 hour cleaning', 150, 'Good for a general cleaning of most homes.'],
  ['four_hours', '4 hour cleaning', 240, 'For large homes, or a deep cleaning of small ones.'],
];

const cleanings = (pros: 1 | 2): Service[] =>
  lengths.map(([key, name, minutes, description]) =>
    inCategory(`regular_cleaning.${pros === 2 ? 'turnover_' : ''}${key}`, {
      name: pros === 2 ? `${name} (2 Pros)` : name,
      duration_in_minutes: minutes,
      price: (minutes / 60) * 5000 * pros,
      pros,
      description: pros === 2 ? 'Two pros get twice as much done in the same time.' : description,
    }),
  );

/** A service's id is its place here, so add new ones at the end. */
export const services: Service[] = [
  ...cleanings(1),
  ...serviceCategories
    .slice(1)
    .map(({ key, name }) => inCategory(`${key}.one_hour`, { name, duration_in_minutes: 60 })),
  ...cleanings(2),
  inCategory('handyman.hourly', {
    name: 'Small Repairs',
    duration_in_minutes: 60,
    price: 6500,
    is_hourly: true,
    description: 'Mounting, assembling and mending.',
  }),
  inCategory('plumbing.drain_cleaning', {
    name: 'Drain Cleaning',
    duration_in_minutes: 90,
    price: 14000,
    description: 'One clogged sink, tub or toilet.',
  }),
  inCategory('plumbing.water_heater_repair', {
    name: 'Water Heater Repair',
    duration_in_minutes: 120,
    is_single: true,
    description: 'The pro finds the fault and names a price.',
  }),
];

export const serviceId = (service: Service): number => services.indexOf(service) + 1;

export function findService(key: string): Service {
  const service = services.find((service) => service.key === key);
  if (!service) throw new Error(`There is no service "${key}".`);
  return service;
}

export const isCleaning = ({ service_type_key: key }: { service_type_key: string }): boolean =>
  findService(key).category === cleaning;
