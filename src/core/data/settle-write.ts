/**
 * Runs a write. A failure counts as a success if `isDone` finds the work done in the back end: then only the answer was
 * lost, now or in an earlier try.
 *
 *     await settleWrite(
 *       () => this.http.put(api`…/${id}/response`, { status }),
 *       () => this.isAnswered(id, status),
 *     );
 *
 * For a write that makes a new record with each call, see `Steps.create`.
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
