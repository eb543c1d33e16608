import type { Pro } from '~/models/pro';

/** The account's own pros, by name. */
export const privatePros = (pros: readonly Pro[]): Pro[] =>
  pros.filter((pro) => pro.is_private).sort((a, b) => a.name.localeCompare(b.name));

export const hasPrivatePro = (pros: readonly Pro[]): boolean => pros.some((pro) => pro.is_private);

export const hasMarketplacePro = (pros: readonly Pro[]): boolean => pros.some((pro) => !pro.is_private);

/** The pros who have a place at a property, each once and with their places there only. */
export function prosAtProperty(pros: readonly Pro[], addressId: number): Pro[] {
  const found = new Map<number, Pro>();
  for (const pro of pros) {
    const places = pro.address_homekeeper_priorities.filter((place) => place.address_id === addressId);
    if (places.length && !found.has(pro.id))
      found.set(pro.id, { ...pro, address_homekeeper_priorities: places });
  }
  return [...found.values()];
}
