/** Words that mark a second address line as a unit. Other lines get "Unit" before them. */
export const UNIT_DESIGNATORS = ['Unit', 'Apt', 'Apartment', 'Suite', 'Flat', '#', 'Number'] as const;
