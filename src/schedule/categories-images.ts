// prettier-ignore
const CATEGORIES = [
  'regular_cleaning', 'pool_cleaning', 'carpet_cleaning', 'window_washing', 'lawn_garden_care', 'junk_removal',
  'pest_control', 'pressure_washing', 'tree_trimming', 'inspection', 'trash_service', 'handyman', 'laundry',
  'locksmith', 'painting', 'grill_maintenance', 'biohazard_cleaning', 'plumbing', 'appliance_repair',
];

/** The picture of each service category, by its key. The categories are offered in this order. */
export const categoriesImages: Readonly<Record<string, string>> = Object.fromEntries(
  CATEGORIES.map((key) => [key, `assets/img/service-categories/${key}.svg`]),
);
