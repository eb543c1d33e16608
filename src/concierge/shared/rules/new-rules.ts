import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, Validators } from '@angular/forms';
import { map } from 'rxjs';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { CustomValidators } from '~/core/forms/custom-validators';
import { Loading } from '~/core/loading/loading';
import { ConciergeApiService } from '../concierge-api-service';

const ruleField = (text: string) =>
  new FormControl(text, { nonNullable: true, validators: [Validators.required, CustomValidators.notBlank] });
export type RuleRow = ReturnType<typeof ruleField>;

/** The new rules that the person writes, at least one. `app-rule-rows` shows them. Create it where `inject()` works. */
export class NewRules {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly queries = inject(QueryClient);
  private readonly steps = new Map<RuleRow, Steps>();

  /** The rows, for the form that sends them. */
  readonly rows;
  /** The rows as a signal, for templates. */
  readonly shown;

  constructor(count = 1) {
    const rows = new FormArray(Array.from({ length: count }, () => ruleField('')));
    this.rows = rows;
    this.shown = toSignal(rows.valueChanges.pipe(map(() => [...rows.controls])), {
      initialValue: rows.controls,
    });
  }

  add(text = ''): void {
    this.rows.push(ruleField(text));
  }

  remove(row: RuleRow): void {
    if (this.rows.length > 1) this.rows.removeAt(this.rows.controls.indexOf(row));
    else row.setValue('');
  }

  /** If some rows fail, only they stay in the form for the next press. */
  @Loading()
  async save(): Promise<void> {
    const rows = [...this.rows.controls];
    const results = await Promise.allSettled(rows.map((row) => this.send(row)));
    const failure = results.find((result) => result.status === 'rejected');
    if (!failure) return;
    for (const [index, row] of rows.entries()) if (results[index]?.status === 'fulfilled') this.remove(row);
    throw failure.reason;
  }

  private send(row: RuleRow): Promise<unknown> {
    const text = row.value;
    const steps = this.steps.get(row) ?? new Steps();
    this.steps.set(row, steps);
    const find = async () => {
      const rules = await this.queries.fetch(this.conciergeApi.getRules(), 0);
      return rules.find(({ description }) => description.trim() === text.trim());
    };
    return steps.create<unknown>(text, () => this.conciergeApi.addRule(text), find);
  }
}
