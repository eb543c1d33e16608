import { addressQueryKeys } from '~/core/data/address-query-keys';
import type { QueryKey } from '~/core/data/query-keys';

/** Everything that shows stays, or the jobs after them. */
export const STAYS: readonly QueryKey[] = [['reservations'], ['schedule'], addressQueryKeys.all];

/** Everything that a sync can change. */
export const SYNCED: readonly QueryKey[] = [['reservation-sources'], ['sync-runs'], ...STAYS];
