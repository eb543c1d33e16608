/** Fails only when every request has ended, so that it is known what went through. */
export async function allOrFirstFailure(requests: readonly Promise<unknown>[]): Promise<void> {
  await Promise.allSettled(requests);
  await Promise.all(requests);
}
