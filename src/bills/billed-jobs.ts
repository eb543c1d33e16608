import { inject } from '@angular/core';
import { type Query, query } from '~/core/data/query';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { isRefusal } from '~/core/http/api-error';
import type { Invoice } from '~/models/invoice';
import type { JobDetail } from '~/models/job-detail';

/**
 * The jobs of a bill. The job of its first item comes first, and stands for the bill. Jobs at properties that a group
 * manager does not see are left out. Call it where `inject()` works.
 */
export function billedJobs(
  bill: () => Invoice | undefined,
  sourceOf: (jobId: number) => QuerySource<JobDetail>,
): Query<JobDetail[]> {
  const queries = inject(QueryClient);
  return query(() => {
    const [first, ...others] = new Set(bill()?.items.flatMap(({ item_id }) => item_id || []));
    if (!first) return null;
    const read = (id: number) => queries.fetch(sourceOf(id));
    const readOther = (id: number) =>
      read(id).catch((error: unknown) => {
        if (!isRefusal(error)) throw error;
        return [];
      });
    return {
      key: [...sourceOf(first).key, 'billed with', others.join()],
      fetch: async () => (await Promise.all([read(first), ...others.map(readOther)])).flat(),
    };
  });
}
