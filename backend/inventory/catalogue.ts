/*
 * Builds the inventory's categories, characteristics, models and maintenances from the shelves and
 * the appliances. Ids are not stored but worked out from places in those lists, so the order of
 * the lists decides which id means what. Categories and maintenances are built once on loading,
 * while characteristics and models are worked out on each call.
 */
import type { Characteristic, CharacteristicType, GenomeCategory } from '../../src/models/genome-category.ts';
import type { MaintenanceDefinition } from '../../src/models/maintenance-instance.ts';
import { fail } from '../http.ts';
import type { ItemModel } from '../records/item.ts';
import type { Stored } from '../store.ts';
import { appliances } from './appliances.ts';
import { assetShelves, consumableShelves, type Shelf } from './categories.ts';

interface Maintenance extends MaintenanceDefinition {
  frequency_unit: 'month' | 'year';
}

/**
 * Places are counted across shelves, not within one: 'Toilet Paper' gets 1, and 'Paper Towels' on
 * the next shelf gets 2.
 */
const categoriesOn = (shelves: Shelf[], firstId: number, consumable: boolean): GenomeCategory[] =>
  shelves
    .flatMap(([glyph, room_categories, ...names]) =>
      names.map((name) => ({ name, default_icon_url: `/assets/svg/${glyph}-outline.svg`, room_categories })),
    )
    .map((category, place) => ({ id: firstId + place, ...category, consumable }));

/**
 * Consumables must stay below 1001, where the assets begin. Their coming first is also what makes
 * `categoryNamed` prefer them.
 */
export const categories = [
  ...categoriesOn(consumableShelves, 1, true),
  ...categoriesOn(assetShelves, 1001, false),
];
const byId = new Map(categories.map((category) => [category.id, category]));

export const categoryById = (id: number): GenomeCategory =>
  byId.get(id) ?? fail(422, 'This category does not exist.');

/** If a consumable and an asset share the name, returns the consumable's category. */
export const categoryNamed = (name: string): GenomeCategory =>
  categories.find((category) => category.name === name) ?? fail(422, 'This category does not exist.');

/**
 * Appliances are found by name alone, so consumables are turned away first. An asset without an
 * entry, such as 'Freezer', also gives undefined.
 */
const applianceOf = ({ name, consumable }: GenomeCategory) => (consumable ? undefined : appliances[name]);

export const characteristicTypesOf = (category: GenomeCategory): Stored<CharacteristicType>[] =>
  Object.entries(applianceOf(category)?.characteristics ?? {}).map(([name, values], place) => {
    // For 'Refrigerator' (1001), Style is 10010 and its second value, 'Side by Side', is 100101.
    const id = category.id * 10 + place;
    return { id, name, characteristics: values.map((name, place) => ({ id: id * 10 + place, name })) };
  });

export const characteristicsOf = (category: GenomeCategory): Characteristic[] =>
  characteristicTypesOf(category).flatMap((type) => type.characteristics);

/** Models of the catalogue have greater ids than records, so that none is taken for a model of an account. */
export const genericModelOf = ({ id, name }: GenomeCategory): Stored<ItemModel> => ({
  id: 900_000_000 + id * 100,
  category_id: id,
  name,
  model: null,
  characteristic_ids: [],
});

/** The generic model comes first. */
export function modelsOf(category: GenomeCategory): Stored<ItemModel>[] {
  const generic = genericModelOf(category);
  // 'RF-2600' gets 900100101, one above the generic model of category 1001. There is room for 99
  // models before the next category's ids begin.
  const specific = Object.entries(applianceOf(category)?.models ?? {}).map(([model, traits], place) => ({
    id: generic.id + 1 + place,
    category_id: category.id,
    name: `${category.name} ${model}`,
    model,
    characteristic_ids: characteristicsOf(category).flatMap(({ id, name }) =>
      traits.includes(name) ? id : [],
    ),
  }));
  return [generic, ...specific];
}

export const maintenancesOf = (category: GenomeCategory): Maintenance[] =>
  (applianceOf(category)?.maintenances ?? []).map(({ name, every, steps }, place) => ({
    id: category.id * 10 + place,
    name,
    photo_url: null,
    frequency: every[0],
    frequency_unit: every[1],
    steps: Object.entries(steps).map(([title, description]) => ({ title, description, medias: [] })),
  }));

/**
 * This runs on loading, so it must stay below `maintenancesOf`.
 */
const maintenances = new Map(categories.flatMap(maintenancesOf).map((one) => [one.id, one]));

export const maintenanceById = (id: number): Maintenance =>
  maintenances.get(id) ?? fail(422, 'This maintenance does not exist.');
