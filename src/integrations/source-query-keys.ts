import { addressQueryKeys } from '~/core/data/address-query-keys';
import type { QueryKey } from '~/core/data/query-keys';

/** The keys of everything that shows stays, or the jobs after them. */
export const STAYS: readonly QueryKey[] = [['reservations'], ['schedule'], addressQueryKeys.all];

/** The keys of everything that a sync can change. */
export const SYNCED: readonly QueryKey[] = [['reservation-sources'], ['sync-runs'], ...STAYS];
