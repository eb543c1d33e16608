import { isRefusal } from '../http/api-error';

/**
 * Runs several writes in a row. Each named step succeeds only once, so after a failure the next press goes on from
 * there and creates nothing twice.
 *
 *     private readonly steps = new Steps();
 *
 *     protected async save() {
 *       const property = await this.steps.run('property', () => this.addresses.create(this.form.value));
 *       await this.steps.run('notes', () => this.notes.add(property.id, this.note));
 *       this.steps.reset();
 *     }
 *
 * What the person changes after a step has succeeded must be written in a later step.
 */
export class Steps {
  private readonly results = new Map<string, Promise<unknown>>();
  private readonly inputs = new Map<string, string>();
  /** By name, the `find` of each creation that failed without a refusal. */
  private readonly unanswered = new Map<string, () => Promise<unknown>>();

  /** Runs the step, or returns its result from an earlier press. */
  run<T>(name: string, work: () => Promise<T>): Promise<T> {
    const known = this.results.get(name);
    if (known) return known as Promise<T>;
    const result = (async () => work())();
    this.results.set(name, result);
    result.catch(() => {
      if (this.results.get(name) === result) this.results.delete(name);
    });
    return result;
  }

  /** Like `run`, but runs the step again if `input`, which the step writes, has changed since the last time. */
  runFor<T>(name: string, input: unknown, work: () => Promise<T>): Promise<T> {
    if (this.inputs.get(name) !== JSON.stringify(input)) this.forget(name);
    this.inputs.set(name, JSON.stringify(input));
    return this.run(name, work);
  }

  /**
   * Like `run`, but for a creation, which may have succeeded although its answer was lost. The next press then begins
   * with the `find` of the lost try, which looks for that try's record in the back end: `find` can compare with what was
   * sent then, and with what was there before. If a changed text should make another record, put the text in the name.
   */
  create<T>(name: string, work: () => Promise<T>, find: () => Promise<T | undefined>): Promise<T> {
    return this.run(name, async () => {
      const findEarlier = this.unanswered.get(name) as typeof find | undefined;
      const arrived = findEarlier && (await findEarlier());
      try {
        return arrived ?? (await work());
      } catch (error) {
        if (!isRefusal(error)) this.unanswered.set(name, async () => (await findEarlier?.()) ?? find());
        throw error;
      }
    });
  }

  /** Makes the next press run the step again: its result has turned out to be of no use. */
  forget(name: string): void {
    this.results.delete(name);
    this.unanswered.delete(name);
  }

  /** Call this when all is written: the next press starts anew. */
  reset(): void {
    this.results.clear();
    this.unanswered.clear();
  }
}
