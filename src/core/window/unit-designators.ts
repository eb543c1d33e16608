/** Words that mark a second address line as a unit. Before any other line, "Unit" has to be written. */
export const UNIT_DESIGNATORS = ['Unit', 'Apt', 'Apartment', 'Suite', 'Flat', '#', 'Number'] as const;
