/** Names that share an icon and the kinds of room in which they are found. */
export type Shelf = [glyph: string, rooms: string[], ...names: string[]];

/**
 * The catalogue hands these arrays on without copying them, so many categories share one array.
 * Changing it in place would change the rooms of all of them.
 */
const kitchen = ['kitchen'];
/**
 * Both spellings of the dining room are listed, so that a comparison with either one finds these
 * categories.
 */
const dining = ['kitchen', 'dining_room', 'dining-room'];
const bathroom = ['bathroom'];
const bedroom = ['bedroom'];
/**
 * A reception area counts as a living room here, so the TV and the sofa are offered for both.
 */
const living = ['living_room', 'reception_area'];
const laundry = ['laundry_room'];
/**
 * Covers the garage too. The garage door opener has a list of its own, because it belongs in the
 * garage but not in a utility room.
 */
const utility = ['utility_room', 'garage'];
/**
 * Two spellings of one kind of room, as with the dining room.
 */
const outside = ['back_yard', 'backyard'];
/**
 * Despite the name, this covers three kinds of room. Kitchens and bathrooms are not among them, so
 * light bulbs and smoke detectors are not listed for those.
 */
const anywhere = ['living_room', 'bedroom', 'office'];

// Ids follow the order, so add new names at the end. The spelling is the platform's.

export const consumableShelves: Shelf[] = [
  ['disc', bathroom, 'Toilet Paper'],
  ['layers', kitchen, 'Paper Towels', 'Dish Towel', 'Napkin', 'Aluminum Foil', 'Plastic Wrap'],
  ['water', kitchen, 'Dish Soap', 'Dishwasher Detergent', 'Dishwasher Pods', 'Sponge'],
  ['hand-left', bathroom, 'Hand Soap', 'Hand Sanitizer', 'Soap', 'Bath Soap', 'Lotion'],
  ['shirt', laundry, 'Laundry Detergent', 'Fabric Softener', 'Dryer Sheets', 'Stain Remover', 'Bleach'],
  ['shirt', laundry, 'Iron', 'Ironing Board', 'Hangers'],
  ['trash', kitchen, 'Trash Bags'],
  ['cafe', kitchen, 'Coffee', 'Coffee Filters', 'Coffee Pod', 'Coffee Creamer', 'Coffee Pot', 'Cofee Maker'],
  ['cafe', kitchen, 'Tea', 'Sugar', 'Sweetener', 'Stirrer / Stick', 'Mug', 'Electric Kettle'],
  ['flask', bathroom, 'Shampoo', 'Conditioner', 'Body Wash', 'Shower Gel / Soap'],
  ['brush', bathroom, 'Toothpaste', 'Toothbrush', 'Comb', 'Q Tip'],
  ['cloud', bathroom, 'Cotton Ball', 'Tissue', 'Wipes'],
  ['layers', bathroom, 'Towels', 'Mat'],
  ['sparkles', bathroom, 'Bathroom Cleaner', 'Toilet Cleaner', 'Air Freshener'],
  ['sparkles', kitchen, 'All Purpose Cleaner', 'Oven Cleaner', 'Glass Cleaner', 'Disinfectant Wipe'],
  ['sparkles', utility, 'Floor Cleaner', 'Carpet Cleaner', 'Furniture Polish', 'Vacuum'],
  ['brush', utility, 'Mop', 'Broom', 'Dustpan'],
  ['color-fill', utility, 'Bucket'],
  ['nutrition', kitchen, 'Food', 'Oil', 'Balsamic Vinegar', 'Cooking Spray', 'Salt', 'Pepper', 'Seasoning'],
  ['ice-cream', kitchen, 'Candy', 'Scoop'],
  ['wine', dining, 'Wine', 'Wine Glass', 'Corkscrew / Wine Opener'],
  ['pint', dining, 'Glass / Cup', 'Pitcher'],
  ['restaurant', dining, 'Plate', 'Bowl', 'Fork', 'Spoon', 'Knife', 'Table'],
  ['restaurant', kitchen, 'Kitchen Utensil', 'Spatula', 'Tongs', 'Can Opener', 'Cutting Board'],
  ['restaurant', kitchen, 'Pan / Skillet', 'Pot', 'Cookie Sheet', 'Oven Mitt / Potholder'],
  ['pizza', kitchen, 'Pizza Cutter'],
  ['flash', kitchen, 'Kitchen Applicance', 'Blender', 'Toaster'],
  ['flash', bathroom, 'Hair Dryer'],
  ['bag', kitchen, 'Ziplock Bag'],
  ['bed', bedroom, 'Sheets', 'Blanket', 'Pillow', 'Pillow Case', 'Cushion', 'Crib'],
  ['tv', living, 'TV', 'TV Remote Control'],
  ['dice', living, 'Board Game', 'Toys'],
  ['happy', dining, 'Baby Chair'],
  ['bulb', anywhere, 'Light Bulb'],
  ['battery-full', anywhere, 'Batteries'],
  ['document', ['office'], 'Paper'],
  ['grid', utility, 'Air Filter', 'Rack'],
  ['medkit', bathroom, 'First Aid Kit'],
  ['flame', kitchen, 'Fire Extinguisher', 'Lighter'],
  ['bonfire', outside, 'Firewood', 'Propane Tank', 'Grill Brush', 'Grill Tools'],
  ['umbrella', outside, 'Umbrella', 'Beach Chair'],
  ['boat', outside, 'Surf Board', 'Boogie Board'],
  ['tennisball', outside, 'Outdoor Game'],
  ['bicycle', outside, 'Bicycle'],
  ['snow', outside, 'Cooler', 'Sidewalk Salt'],
  ['cart', utility, 'Cart', 'Wagon'],
  ['basket', laundry, 'Basket'],
  ['cube', anywhere, 'Other'],
];

/**
 * Ids start at 1001 and run on across the shelves: 'Refrigerator' is 1001, 'Ice Maker' 1003 and
 * 'Oven' 1004. A name added after 'Ice Maker' would take 1004 and push every later asset up by
 * one, so a new name needs the end of the whole list, if necessary on a shelf of its own.
 */
export const assetShelves: Shelf[] = [
  ['snow', kitchen, 'Refrigerator', 'Freezer', 'Ice Maker'],
  ['flame', kitchen, 'Oven', 'Range', 'Stove', 'Stove + Oven Combo'],
  ['restaurant', kitchen, 'Dishwasher'],
  ['browsers', kitchen, 'Microwave'],
  ['trash', kitchen, 'Garbage Disposal', 'Trash Compactor'],
  ['funnel', kitchen, 'Hood Vent'],
  ['wine', dining, 'Wine Cooler'],
  ['shirt', laundry, 'Washing Machine', 'Dryer', 'Washer + Dryer Combo'],
  ['thermometer', anywhere, 'Air Conditioner', 'Thermostat'],
  ['flame', utility, 'Heater', 'Furnace'],
  ['water', utility, 'Water Heater', 'Water Softener', 'Sump Pump'],
  ['water', outside, 'Pool Pump', 'Pool Heater', 'Hot Tub', 'Septic System'],
  ['bonfire', outside, 'Grill'],
  ['tv', living, 'TV'],
  ['tablet-landscape', living, 'Sofa', 'Furniture', 'Chair'],
  ['bed', bedroom, 'Bed', 'Mattress'],
  ['restaurant', dining, 'Table'],
  ['desktop', ['office'], 'Desk'],
  ['sparkles', utility, 'Vacuum', 'Central Vacuum'],
  ['warning', anywhere, 'Smoke Detector', 'Carbon Monoxide Detector', 'Fire Extinguisher'],
  ['aperture', anywhere, 'Ceiling Fan', 'Air Purifier'],
  ['rainy', anywhere, 'Humidifier', 'Dehumidifier'],
  ['car', ['garage'], 'Garage Door Opener'],
  ['sunny', outside, 'Solar Panel'],
  ['flash', utility, 'Generator'],
  ['bulb', anywhere, 'Lighting'],
  ['leaf', outside, 'Tree'],
];
