/**
 * Runs a write. A failure counts as a success if `isDone` says so: then only an answer was lost, now or earlier.
 *
 *     await settleWrite(
 *       () => this.http.put(api`…/${id}/response`, { status }),
 *       () => this.isAnswered(id, status),
 *     );
 *
 * For what makes a new record with each call, see `Steps.create`.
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
