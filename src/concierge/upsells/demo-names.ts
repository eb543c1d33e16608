// Not translated: the names and dates of the examples.
const PROPERTIES = [
  'Beach House',
  'Mountain Cabin',
  'City Apartment',
  'Lake House',
  'Downtown Loft',
  'Ocean View Villa',
  'Forest Retreat',
  'Urban Penthouse',
  'Riverside Cottage',
  'Hillside Manor',
  'Coastal Bungalow',
  'Alpine Chalet',
  'Metropolitan Suite',
  'Garden Estate',
  'Valley View Lodge',
];
// Not translated: the names and dates of the examples.
const STAYS = [
  'Jan 15-20',
  'Feb 5-10',
  'Mar 8-13',
  'Apr 1-6',
  'May 10-15',
  'Jun 5-12',
  'Jul 10-15',
  'Aug 1-7',
  'Sep 20-25',
  'Oct 3-8',
  'Nov 12-17',
  'Dec 20-27',
];

/** Names for the examples behind the page's introduction, whose properties and reservations do not exist. */
export const DEMO_NAMES = {
  property: (id: number): string => PROPERTIES[id % PROPERTIES.length] ?? '',
  reservation: (id: number): string => `${STAYS[id % STAYS.length]}, ${new Date().getFullYear()}`,
};
