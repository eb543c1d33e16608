/** A kind of work. */
export interface ServiceCategory {
  id: number;
  key: string;
  name: string;
  icon_url: string | null;
}

export const CLEANING_CATEGORY_ID = 1;

/** Lists of pros and their properties say "Cleaning" for what the back end calls "Regular Cleaning". */
export const categoryName = ({ name }: Pick<ServiceCategory, 'name'>): string =>
  name === 'Regular Cleaning' ? 'Cleaning' : name;
