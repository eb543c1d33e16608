import type { SelectItem } from '~/models/select-item';

/** The typical age of an asset in years, by the exact name of its category. */
// Not translated: the names are keys.
export const DEFAULT_INSTALLATION_AGES: ReadonlyMap<string, number> = new Map(
  Object.entries({
    Refrigerator: 13,
    Dishwasher: 10,
    Microwave: 9,
    Washer: 11,
    Dryer: 13,
    'Air Conditioning Unit': 15,
    Heater: 15,
    Furnace: 15,
    'Water Heater': 10,
    'Garbage Disposal': 10,
    Range: 13,
    Oven: 13,
    Stove: 13,
    'Stove + Oven Combo': 13,
    Grill: 10,
    'Pool Pump': 8,
    'Pool Heater': 8,
    'Hot Tub': 10,
    TV: 7,
    Furniture: 10,
    Sofa: 10,
    Bed: 10,
    Mattress: 10,
    Table: 15,
    Chair: 12,
    Desk: 15,
    'Washer + Dryer Combo': 11,
    Freezer: 12,
    'Wine Cooler': 10,
    'Ice Maker': 8,
    'Trash Compactor': 10,
    'Hood Vent': 12,
    'Central Vacuum': 20,
    'Smoke Detector': 10,
    'Carbon Monoxide Detector': 7,
    'Fire Extinguisher': 10,
    Thermostat: 10,
    'Ceiling Fan': 15,
    'Garage Door Opener': 12,
    'Sump Pump': 10,
    'Water Softener': 12,
    'Septic System': 25,
    'Solar Panel': 10,
    Generator: 15,
    Dehumidifier: 8,
    Humidifier: 8,
    'Air Purifier': 5,
    Vacuum: 8,
    Lighting: 10,
    Tree: 20,
  }),
);

/** The year to propose for a new asset. */
export const getDefaultInstallationYear = (categoryName: string): number =>
  new Date().getFullYear() - (DEFAULT_INSTALLATION_AGES.get(categoryName) ?? 10);

/** Takes the year from the text: in some time zones, a `Date` would put January 1st into the year before. */
export const getInstallationYear = (installationDate: string | null | undefined): string =>
  installationDate?.split('-')[0] ?? '';

/** No year, this year and the years before it, as options. */
export function yearItems(count: number): SelectItem<number | null>[] {
  const thisYear = new Date().getFullYear();
  const years = Array.from({ length: count }, (_, age) => thisYear - age);
  return [{ value: null, viewValue: '' }, ...years.map((year) => ({ value: year, viewValue: String(year) }))];
}
