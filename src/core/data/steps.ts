import { isRefusal } from '../http/api-error';

/**
 * Several writes in a row, of which one may fail: each named step runs once, so that a second press goes on
 * from the step that failed and creates nothing twice.
 *
 *     private readonly steps = new Steps();
 *
 *     protected async save() {
 *       const property = await this.steps.run('property', () => this.addresses.create(this.form.value));
 *       await this.steps.run('notes', () => this.notes.add(property.id, this.note));
 *       this.steps.reset();
 *     }
 *
 * What the person changes after a step has succeeded is not written by it again: update it in a later step.
 */
export class Steps {
  private readonly results = new Map<string, Promise<unknown>>();
  private readonly inputs = new Map<string, string>();
  /** By name, the `find` of each creation that failed without a refusal. */
  private readonly unanswered = new Map<string, () => Promise<unknown>>();

  /** The result of the step, from now or from an earlier press. */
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

  /** The same for a step that is due again whenever `input`, which it writes, is another than last time. */
  runFor<T>(name: string, input: unknown, work: () => Promise<T>): Promise<T> {
    if (this.inputs.get(name) !== JSON.stringify(input)) this.forget(name);
    this.inputs.set(name, JSON.stringify(input));
    return this.run(name, work);
  }

  /**
   * The same for a creation, which may have arrived although its answer was lost. The next press then begins with the
   * `find` of the lost try, which looks at the back end for what that try has made: it can compare with what was sent
   * then, and with what was there before. Where a changed text is to make another record, the text belongs in the name.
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

  /** What the step wrote has turned out to be of no use: the next press runs it again. */
  forget(name: string): void {
    this.results.delete(name);
    this.unanswered.delete(name);
  }

  /** Everything was written: the next press starts anew. */
  reset(): void {
    this.results.clear();
    this.unanswered.clear();
  }
}
