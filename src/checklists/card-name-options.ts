import type { Suggestion } from '~/ui-kit/elements/auto-complete/suggestion';

// Not translated: the names are stored as they stand.
export const CARD_NAME_OPTIONS: readonly Suggestion[] = [
  'Bedroom',
  'Bathroom',
  'Back Yard',
  'Living Room',
  'Front Yard',
  'Dining Room',
  'Stairwell',
  'Hallway',
  'Kitchen',
  'Garage',
  'Laundry',
  'Office',
  'Patio',
].map((value) => ({ value, display: value === 'Living Room' ? 'Living Room / Family Room' : value }));
