import { addressQueryKeys } from '~/core/data/address-query-keys';
import type { QueryKey } from '~/core/data/query-keys';

/** Whatever depends on stays: the stays themselves, and the jobs that follow the guests. */
export const STAYS: readonly QueryKey[] = [['reservations'], ['schedule'], addressQueryKeys.all];

/** Everything that a sync can change. */
export const SYNCED: readonly QueryKey[] = [['reservation-sources'], ['sync-runs'], ...STAYS];
