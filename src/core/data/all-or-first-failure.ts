/** If a request fails, rejects only once all have ended: then it is known which of them went through. */
export async function allOrFirstFailure(requests: readonly Promise<unknown>[]): Promise<void> {
  await Promise.allSettled(requests);
  await Promise.all(requests);
}
