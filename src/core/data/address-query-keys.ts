import type { QueryKey } from './query-keys';

/** Keys of property data in the cache. The general keys reach everything under them. */
export const addressQueryKeys = {
  all: ['addresses'] as QueryKey,
  lists: (): QueryKey => [...addressQueryKeys.all, 'list'],
  list: (filter = ''): QueryKey => [...addressQueryKeys.lists(), filter],
  details: (): QueryKey => [...addressQueryKeys.all, 'detail'],
  detail: (id: number): QueryKey => [...addressQueryKeys.details(), id],
} as const;
