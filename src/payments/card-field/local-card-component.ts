import { Component, computed, output, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import type { CardToken } from '../shared/card-field/card-token';
import { type CardProblem, localToken, numberMask, problemsOf } from './local-card';

const box = () => new FormControl('', { nonNullable: true });

/** The card field for deployments without a payment provider. Used by `CardFieldComponent`. */
@Component({
  selector: 'app-local-card',
  imports: [InputComponent, TranslatePipe],
  templateUrl: './local-card-component.html',
  styleUrl: './local-card-component.scss',
})
export class LocalCardComponent {
  readonly problem = output<string>();

  protected readonly card = new FormGroup({ number: box(), expiry: box(), cvc: box() });
  protected readonly shown = signal<CardProblem | undefined>(undefined);

  private readonly number = toSignal(this.card.controls.number.valueChanges, { initialValue: '' });
  private readonly pattern = computed(() => numberMask(this.number()));
  protected readonly numberMask = computed(() => ({ mask: this.pattern() }));

  constructor() {
    this.card.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => {
      this.tell(this.problems().find(({ isIncomplete }) => !isIncomplete));
    });
  }

  isEmpty(): boolean {
    return !Object.values(this.card.getRawValue()).some(Boolean);
  }

  createToken(): CardToken {
    const [problem] = this.problems();
    this.mark(problem);
    if (problem) throw new Error(problem.message);
    return localToken(this.card.controls.number.value);
  }

  private problems(): CardProblem[] {
    return problemsOf(this.card.getRawValue());
  }

  private tell(problem: CardProblem | undefined): void {
    this.mark(problem);
    this.problem.emit(problem?.message ?? '');
  }

  private mark(problem: CardProblem | undefined): void {
    this.shown.set(problem);
    if (problem) this.card.controls[problem.field].setErrors({ card: true });
  }
}
