/** Keys of property data in the cache. The general ones reach everything under them. */
export const addressQueryKeys = {
  all: ['addresses'],
  lists: () => [...addressQueryKeys.all, 'list'],
  list: (filter = '') => [...addressQueryKeys.lists(), filter],
  details: () => [...addressQueryKeys.all, 'detail'],
  detail: (id: number) => [...addressQueryKeys.details(), id],
} as const;
