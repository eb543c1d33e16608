/** Fails only once all requests have ended, so that it is known which went through. */
export async function allOrFirstFailure(requests: readonly Promise<unknown>[]): Promise<void> {
  await Promise.allSettled(requests);
  await Promise.all(requests);
}
