import { kind, type Store, type Stored } from '../store.ts';
import type { ListName } from './pro-priority.ts';
import type { Pro } from './pro.ts';
import { findService, services } from './service.ts';

/** A private pro's offer at a property for one service category, with their own name and rate. */
export interface TeamService extends ListName {
  homekeeper_id: number;
  /** The id of the team, a full stop and `service_type_key`. */
  key: string;
  /** The platform's service of the same kind and length. */
  service_type_key: string;
  name: string;
  /** In cents. Without a price, the pro names it after the job. */
  price: number | null;
  auto_pay_limit: number | null;
  /** The accepted proposal that has set the name and rate. */
  proposal_id?: number;
}

export const teamServices = kind<TeamService>('team-service');

const usualCleaning = findService('regular_cleaning.two_and_a_half_hours');

/** Adds a pro's offer to a list. If the pro was on it before, their earlier offer returns with its name and rate. */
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

/** The pro's offer with this key. Undefined if the key names a service of the platform. */
export const findTeamService = (
  store: Store,
  account: number,
  { address_id, key }: Pick<TeamService, 'address_id' | 'key'>,
): Stored<TeamService> | undefined =>
  store.where(teamServices, account, 'address_id', address_id).find((row) => row.key === key);

/** The private pro's offer for this kind of work at a property, if possible for exactly this service. */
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
