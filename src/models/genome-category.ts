/** The values suggested for a new consumable, named and written as in the form's fields. */
export interface RestockingDefaults {
  deliveryTimingPreferences: string;
  whereToOrder: string;
  minRestockingPrice: string;
  maxRestockingPrice: string;
  restockingNotes: string;
  minQuantity: string;
  opportunisticOrderLevel: string;
  maxQuantity: string;
  currentQuantity: string;
}

/** A kind of item in the catalogue that all accounts share: "Refrigerator", "Toilet Paper". */
export interface GenomeCategory {
  id: number;
  name: string;
  default_icon_url: string;
  /** The rooms where such items are found. Both "dining_room" and "dining-room", "back_yard" and "backyard" occur. */
  room_categories: string[];
  consumable: boolean;
  image?: string | null;
  /** Added by `CatalogueService`. */
  defaults?: RestockingDefaults;
}

export interface Characteristic {
  id: number;
  name: string;
}

/** A way in which the models of a category differ. */
export interface CharacteristicType {
  name: string;
  characteristics: Characteristic[];
}

export interface ObjectModel {
  id: number;
  name: string;
  /** The model number, or what was typed for it. Null for the generic model. */
  model: string | null;
  kind: 'generic' | 'specific';
  category: GenomeCategory;
  characteristics?: Characteristic[];
}
