import { type Query, query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { isRefusal } from '~/core/http/api-error';
import type { Invoice } from '~/models/invoice';
import type { JobDetail } from '~/models/job-detail';

/**
 * The jobs that a bill is for, the first one's first: that stands for the bill. Others may be at properties that a group
 * manager does not see, and are left out then. Call it where `inject()` works.
 */
export function billedJobs(
  bill: () => Invoice | undefined,
  sourceOf: (jobId: number) => QuerySource<JobDetail>,
): Query<JobDetail[]> {
  return query(() => {
    const [first, ...others] = new Set(bill()?.items.flatMap(({ item_id }) => item_id || []));
    if (!first) return null;
    const readOther = (id: number) =>
      sourceOf(id)
        .fetch()
        .catch((error: unknown) => {
          if (!isRefusal(error)) throw error;
          return [];
        });
    return {
      key: [...sourceOf(first).key, 'billed with', others.join()],
      fetch: async () => (await Promise.all([sourceOf(first).fetch(), ...others.map(readOther)])).flat(),
    };
  });
}
