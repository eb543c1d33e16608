import { addresses, formerAddresses, type Address } from '../records/address.ts';
import { metadata } from '../records/metadata.ts';
import { isInUse, isSlot, proPriorities } from '../records/pro-priority.ts';
import { pros } from '../records/pro.ts';
import { serviceCategories } from '../records/service.ts';
import { offerService } from '../records/team-service.ts';
import type { Store, Stored } from '../store.ts';
import { switchSlot } from './lists.ts';

/** Adds a property with its first lists of pros. */
export function addProperty(store: Store, account: number, address: Address): Stored<Address> {
  return store.transaction(() => {
    const property = store.create(addresses, account, address);
    openFirstLists(store, account, [property]);
    return property;
  });
}

/**
 * New properties begin with the lists that the others have: the pros who were added for all properties and removed from
 * none, in the order of the newest property. If none of the others looks for new pros, the new properties don't either.
 * If the account has deleted its last property, that property still counts.
 */
export function openFirstLists(store: Store, account: number, added: Stored<Address>[]): void {
  const present = store.list(addresses, account).filter(({ id }) => added.every((one) => one.id !== id));
  const [left] = store.list(formerAddresses, account).slice(-1);
  const others = present.length || !left ? present : [{ ...left, id: left.address_id }];
  // The platform finds new pros only in the US, so lists abroad don't show whether the account wants them.
  const searched = others.filter(({ country_code }) => country_code === 'US');
  const wantsNone = store.find(metadata, `${account}:enableFindNewPros`)?.value === 'false';
  const ownPros = new Map(store.list(pros, account).map((pro) => [pro.id, pro]));
  const places = Map.groupBy(
    store.list(proPriorities, account),
    ({ address_id, service_type_id }) => `${address_id}:${service_type_id}`,
  );

  store.transaction(() => {
    for (const { id: service_type_id } of serviceCategories) {
      const listAt = ({ id }: { id: number }) => places.get(`${id}:${service_type_id}`) ?? [];
      const newest = others.slice(-1).flatMap(listAt);
      const shared = newest.filter(
        ({ homekeeper_id: pro, is_for_all }) =>
          is_for_all &&
          others.every((home) => listAt(home).some((place) => place.homekeeper_id === pro && isInUse(place))),
      );
      const isOff = searched.length
        ? searched.every((home) => listAt(home).some((place) => isSlot(place) && !isInUse(place)))
        : wantsNone;
      if (!shared.length && !isOff) continue;

      const copied = shared.length ? [...shared, ...newest.filter(isSlot)] : [];
      for (const { id: address_id, country_code } of added) {
        const name = { address_id, service_type_id };
        for (const place of copied) {
          const copy = { ...place, ...name, id: undefined, ignore_homekeeper_availability: false };
          store.create(proPriorities, account, copy);
          const pro = ownPros.get(place.homekeeper_id ?? 0);
          if (pro) offerService(store, account, name, pro);
        }
        switchSlot(store, account, name, !isOff && country_code === 'US');
      }
    }
  });
}
