import { DestroyRef, computed, effect, inject, signal, untracked } from '@angular/core';
import { FormControl } from '@angular/forms';
import { errorMessage, isFinalRefusal } from '~/core/http/api-error';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { type AppliedCode, CodesService } from '~/payments/shared/codes-service';

interface Answer {
  code: string;
  applied?: AppliedCode;
  failure?: Error;
}

/** How many ms after the last key press a code is checked. */
const PAUSE = 1000;

/** The field for a referral or gift code. The result of a check only counts while the checked code is in the field. */
export class CodeField {
  private readonly codes = inject(CodesService);
  private readonly viewer = inject(Viewer);
  private readonly auth = inject(AuthState);

  private readonly code = signal('');
  private readonly lastAnswer = signal<Answer | undefined>(undefined);
  private readonly answer = computed(() =>
    this.lastAnswer()?.code === this.code() ? this.lastAnswer() : undefined,
  );
  private checking?: { code: string; done: Promise<void> };
  private timer?: ReturnType<typeof setTimeout>;

  readonly control = new FormControl('', { nonNullable: true });
  readonly isOpen = signal(false);
  readonly applied = computed(() => this.answer()?.applied);
  readonly error = computed(() => (this.answer()?.failure ? errorMessage(this.answer()?.failure) : ''));

  constructor() {
    this.control.valueChanges.subscribe((text) => {
      this.code.set(text.trim());
      clearTimeout(this.timer);
      this.timer = setTimeout(() => void this.check(), PAUSE);
    });
    // Checks the code after a new sign-in, so that its worth shows at once.
    effect(() => {
      if (!this.auth.hasEnded()) untracked(() => void this.check());
    });
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  /** Opens the field with a code that the person came with. */
  fill(code: string): void {
    this.isOpen.set(true);
    this.control.setValue(code);
    void this.check();
  }

  /** Waits until the code in the field is checked. Rejects if there was no answer, because the code may be valid. */
  async settle(): Promise<void> {
    await this.check();
    const failure = this.answer()?.failure;
    if (failure && !isFinalRefusal(failure)) throw failure;
  }

  private check(): Promise<void> {
    clearTimeout(this.timer);
    const [code, answer] = [this.code(), this.answer()];
    if (!code || (answer && (!answer.failure || isFinalRefusal(answer.failure)))) return Promise.resolve();
    if (this.checking?.code !== code) this.checking = { code, done: this.ask(code) };
    return this.checking.done;
  }

  private async ask(code: string): Promise<void> {
    let answer: Answer;
    try {
      answer = { code, applied: await this.codes.find(code, this.viewer.accountId()) };
    } catch (failure) {
      answer = { code, failure: failure as Error };
    }
    if (this.checking?.code === code) this.checking = undefined;
    if (code === this.code()) this.lastAnswer.set(answer);
  }
}
