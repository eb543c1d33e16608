import { kind, type Store, type Stored } from '../store.ts';
import type { ListName } from './pro-priority.ts';
import type { Pro } from './pro.ts';
import { findService, services } from './service.ts';

/** What a private pro offers at a property for one service category, under their own name and at their own rate. */
export interface TeamService extends ListName {
  homekeeper_id: number;
  /** The team's id, a full stop and `service_type_key`. */
  key: string;
  /** The platform's service of the same kind and length. */
  service_type_key: string;
  name: string;
  /** In cents. Without one the pro tells the price after the job. */
  price: number | null;
  auto_pay_limit: number | null;
  /** The accepted proposal that has set name and rate. */
  proposal_id?: number;
}

export const teamServices = kind<TeamService>('team-service');

const usualCleaning = findService('regular_cleaning.two_and_a_half_hours');

/** Gives a pro their row for a list. One from an earlier time on that list comes back with its name and rate. */
export function offerService(store: Store, account: number, list: ListName, pro: Stored<Pro>): void {
  const { address_id, service_type_id } = list;
  const service = [usualCleaning, ...services].find(({ category }) => category.id === service_type_id);
  const isOffered = store
    .where(teamServices, account, 'address_id', address_id)
    .some((row) => row.homekeeper_id === pro.id && row.service_type_id === service_type_id);
  if (!service || isOffered) return;
  store.create(teamServices, account, {
    address_id,
    service_type_id,
    homekeeper_id: pro.id,
    key: `${pro.main_team_id}.${service.key}`,
    service_type_key: service.key,
    name: service.name,
    price: null,
    auto_pay_limit: null,
  });
}

/** The row that a booking means by its key; nothing when the key is one of the platform's. */
export const findTeamService = (
  store: Store,
  account: number,
  { address_id, key }: Pick<TeamService, 'address_id' | 'key'>,
): Stored<TeamService> | undefined =>
  store.where(teamServices, account, 'address_id', address_id).find((row) => row.key === key);

/** What a private pro offers at a property of this kind of work, the very service before others. */
export function serviceOf(
  store: Store,
  account: number,
  work: Pick<TeamService, 'address_id' | 'homekeeper_id' | 'service_type_key'>,
): Stored<TeamService> | undefined {
  const category = findService(work.service_type_key).category.id;
  const rows = store
    .where(teamServices, account, 'address_id', work.address_id)
    .filter((row) => row.homekeeper_id === work.homekeeper_id && row.service_type_id === category);
  return rows.find((row) => row.service_type_key === work.service_type_key) ?? rows[0];
}
