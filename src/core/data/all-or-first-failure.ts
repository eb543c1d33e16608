/** Waits for all requests, then fails if one has failed: so it is known which went through. */
export async function allOrFirstFailure(requests: readonly Promise<unknown>[]): Promise<void> {
  await Promise.allSettled(requests);
  await Promise.all(requests);
}
