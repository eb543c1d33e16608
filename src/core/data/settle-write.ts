/**
 * A write that counts as done when the back end shows what it was to do: after a failure, only its answer may be
 * lost, now or the last time.
 *
 *     await settleWrite(
 *       () => this.http.put(api`…/${id}/response`, { status }),
 *       () => this.isAnswered(id, status),
 *     );
 *
 * For what makes a new record with each call see `Steps.create`.
 */
export async function settleWrite(
  write: () => Promise<unknown>,
  isDone: () => Promise<boolean>,
): Promise<void> {
  try {
    await write();
  } catch (error) {
    if (!(await isDone().catch(() => false))) throw error;
  }
}
