import { fail } from '../http.ts';
import type { ItemModel } from '../records/item.ts';
import type { Stored } from '../store.ts';
import { appliances } from './appliances.ts';
import { assetShelves, consumableShelves, type Shelf } from './categories.ts';

/** A kind of item. */
export interface Category {
  id: number;
  name: string;
  default_icon_url: string;
  room_categories: string[];
  consumable: boolean;
}

export interface CharacteristicType {
  id: number;
  name: string;
  characteristics: { id: number; name: string }[];
}

export interface Maintenance {
  id: number;
  name: string;
  photo_url: string | null;
  frequency: number;
  frequency_unit: 'month' | 'year';
  steps: { title: string; description: string; medias: { url: string }[] }[];
}

const categoriesOn = (shelves: Shelf[], firstId: number, consumable: boolean): Category[] =>
  shelves
    .flatMap(([glyph, room_categories, ...names]) =>
      names.map((name) => ({ name, default_icon_url: `/assets/svg/${glyph}-outline.svg`, room_categories })),
    )
    .map((category, place) => ({ id: firstId + place, ...category, consumable }));

export const categories = [
  ...categoriesOn(consumableShelves, 1, true),
  ...categoriesOn(assetShelves, 1001, false),
];
const byId = new Map(categories.map((category) => [category.id, category]));

export const categoryById = (id: number): Category =>
  byId.get(id) ?? fail(422, 'This category does not exist.');

/** If a consumable and an asset share the name, returns the consumable's category. */
export const categoryNamed = (name: string): Category =>
  categories.find((category) => category.name === name) ?? fail(422, 'This category does not exist.');

const applianceOf = ({ name, consumable }: Category) => (consumable ? undefined : appliances[name]);

export const characteristicTypesOf = (category: Category): CharacteristicType[] =>
  Object.entries(applianceOf(category)?.characteristics ?? {}).map(([name, values], place) => {
    const id = category.id * 10 + place;
    return { id, name, characteristics: values.map((name, place) => ({ id: id * 10 + place, name })) };
  });

export const characteristicsOf = (category: Category): CharacteristicType['characteristics'] =>
  characteristicTypesOf(category).flatMap((type) => type.characteristics);

/** Models of the catalogue have greater ids than records, so that none is taken for a model of an account. */
export const genericModelOf = ({ id, name }: Category): Stored<ItemModel> => ({
  id: 900_000_000 + id * 100,
  category_id: id,
  name,
  model: null,
  characteristic_ids: [],
});

/** The generic model comes first. */
export function modelsOf(category: Category): Stored<ItemModel>[] {
  const generic = genericModelOf(category);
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

export const maintenancesOf = (category: Category): Maintenance[] =>
  (applianceOf(category)?.maintenances ?? []).map(({ name, every, steps }, place) => ({
    id: category.id * 10 + place,
    name,
    photo_url: null,
    frequency: every[0],
    frequency_unit: every[1],
    steps: Object.entries(steps).map(([title, description]) => ({ title, description, medias: [] })),
  }));

const maintenances = new Map(categories.flatMap(maintenancesOf).map((one) => [one.id, one]));

export const maintenanceById = (id: number): Maintenance =>
  maintenances.get(id) ?? fail(422, 'This maintenance does not exist.');
