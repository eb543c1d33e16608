import { translate } from '~/core/translation/translation-service';
import { categoryName, type ServiceCategory } from '~/models/service-category';
import { propertyName, type ProPlace } from '../shared/pro-places';

const USUAL_ICON = 'assets/img/mop.png';

/** A pro's places on the lists for one kind of work. */
export interface ServiceGroup {
  name: string;
  icon: string;
  categoryId: number;
  places: ProPlace[];
}

/** Services that the pro does come first, then those that they could do. */
export function serviceGroups(
  places: readonly ProPlace[],
  categories: readonly ServiceCategory[],
): ServiceGroup[] {
  const groups = new Map<string, ServiceGroup>();
  const groupOf = (category: ServiceCategory | undefined, categoryId: number) => {
    const name = translate(category ? categoryName(category) : 'Unknown');
    const group = groups.get(name) ?? {
      name,
      icon: category?.icon_url || USUAL_ICON,
      categoryId,
      places: [],
    };
    groups.set(name, group);
    return group;
  };
  for (const place of places) groupOf(place.category, place.categoryId).places.push(place);
  for (const category of categories) groupOf(category, category.id);
  return [...groups.values()];
}

/** A matching service keeps all its properties, others only the matching ones. */
export function searchGroups(groups: readonly ServiceGroup[], search: string): ServiceGroup[] {
  const isFound = (name: string) => name.toLowerCase().includes(search.trim().toLowerCase());
  return groups.flatMap((group) => {
    if (isFound(group.name)) return group;
    const places = group.places.filter(({ property }) => isFound(propertyName(property)));
    return places.length ? { ...group, places } : [];
  });
}
