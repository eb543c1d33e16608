/** Words that mark a second address line as a unit, so that "Unit" need not be written before it. */
export const UNIT_DESIGNATORS = ['Unit', 'Apt', 'Apartment', 'Suite', 'Flat', '#', 'Number'] as const;
