import { addressQueryKeys } from '~/core/data/address-query-keys';
import type { QueryKey } from '~/core/data/query-keys';

/** All that shows stays, and the jobs that follow them. */
export const STAYS: readonly QueryKey[] = [['reservations'], ['schedule'], addressQueryKeys.all];

/** All that a sync can change. */
export const SYNCED: readonly QueryKey[] = [['reservation-sources'], ['sync-runs'], ...STAYS];
