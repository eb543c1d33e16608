import { effect, signal, untracked } from '@angular/core';
import type { AbstractControl, FormGroup } from '@angular/forms';
import { errorMessage } from '../http/api-error';

type Controls<C> = { [Name in keyof C]: AbstractControl };
type Values<C extends Controls<C>> = { [Name in keyof C]: C[Name]['value'] };
/** Null resets a field; a field that is not named stays as it is. */
type Stored<C extends Controls<C>> = { [Name in keyof C]?: C[Name]['value'] | null };

/**
 * Takes a form to the back end: shows the stored values, lets the fields show their errors after the first try, sends
 * the changes, and keeps the reason if that fails.
 *
 *     protected readonly submission = new Submission(this.form, () => this.pro.data());
 *     protected readonly save = this.submission.action((changes) => this.pros.update(this.id, changes));
 *
 *     <form [veskForm]="submission">
 *       <vesk-input label="Name" errorMessage="Please enter a name." [form]="form.controls.name" />
 *       <vesk-button text="Save" [action]="save" />
 *       <vesk-error-message [text]="submission.error()" />
 *     </form>
 */
export class Submission<C extends Controls<C>> {
  private readonly attempts = signal(0);

  /** Why the last `action` failed; empty when it did not. A page may put a refusal of its own here. */
  readonly error = signal('');

  /** Whether the form has gone, and can't show `error`. Set by `veskForm`. */
  isGone = false;

  /** `stored` fills the form whenever it returns new values. If you pass it, create this where `inject()` works. */
  constructor(
    readonly form: FormGroup<C>,
    private readonly stored?: () => Stored<C> | null | undefined,
  ) {
    if (!stored) return;
    effect(() => {
      const values = stored();
      if (values) untracked(() => this.fill(values));
    });
  }

  /** Whether the person has tried to send the form. An `effect` that reads this runs again with every try. */
  submitted(): boolean {
    return this.attempts() > 0;
  }

  /** Shows what is stored. What the person has changed stays. */
  fill(values: Stored<C>): void {
    for (const [name, control] of this.controls()) {
      if (name in values && control.pristine) control.reset(values[name] ?? undefined);
    }
  }

  /**
   * Call this before you send a whole form instead of its changes: the fields that the person has not changed take what
   * others have stored meanwhile. `query` is where `stored` comes from.
   */
  async renew(query: { refetch(): Promise<void> }): Promise<void> {
    await query.refetch();
    const values = this.stored?.();
    if (values) this.fill(values);
  }

  /** What the person has changed, emptied fields too. Sending all fields could undo changes made elsewhere. */
  changes(): Partial<Values<C>> {
    const changed = this.controls().filter(([, control]) => control.dirty);
    return Object.fromEntries(changed.map(([name, { value }]) => [name, value])) as Partial<Values<C>>;
  }

  /** Repeats the person's changes from an earlier form of the same kind. */
  restore(changes: Partial<Values<C>>): void {
    for (const [name, control] of this.controls()) {
      if (!(name in changes)) continue;
      control.setValue(changes[name]);
      control.markAsDirty();
    }
  }

  /** Notes a try to send the form, and tells whether it is valid. For pages that show failures in their own way. */
  check(): boolean {
    this.attempts.update((count) => count + 1);
    this.error.set('');
    return !this.form.invalid;
  }

  /** The `[action]` of the form's button: runs `send` if the form is valid, and keeps its failure in `error`. */
  action(send: (changes: Partial<Values<C>>) => unknown): () => Promise<void> {
    return async () => {
      if (!this.check()) return;
      const changes = this.changes();
      try {
        await send(changes);
        this.markAsSaved(changes);
      } catch (error) {
        // Lets the button show the failure in a toast.
        if (this.isGone) throw error;
        this.error.set(errorMessage(error));
      }
    };
  }

  /** Counts these fields as unchanged again, unless the person has typed on since. */
  markAsSaved(changes: Partial<Values<C>>): void {
    for (const [name, control] of this.controls()) {
      if (name in changes && control.value === changes[name]) control.markAsPristine();
    }
  }

  /** Hides the errors of the fields until the next try. */
  hideErrors(): void {
    this.attempts.set(0);
  }

  reset(): void {
    this.form.reset();
    this.attempts.set(0);
    this.error.set('');
  }

  private controls() {
    return Object.entries(this.form.controls) as [keyof C, AbstractControl][];
  }
}
