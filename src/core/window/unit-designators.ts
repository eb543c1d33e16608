/** Words that mark a second address line as a unit. If a line has none of them, "Unit" is written before it. */
export const UNIT_DESIGNATORS = ['Unit', 'Apt', 'Apartment', 'Suite', 'Flat', '#', 'Number'] as const;
