import type { QueryClient } from '~/core/data/query-client';

/**
 * Sends a change of users or groups. Each list contains parts of the other, so both are read again; also after a
 * failure, since perhaps only the answer was lost.
 */
export async function changeUsersAndTeams<T>(queries: QueryClient, request: Promise<T>): Promise<T> {
  try {
    return await request;
  } finally {
    queries.invalidate(['users'], ['teams']);
  }
}
