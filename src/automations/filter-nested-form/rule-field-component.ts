import { Component, computed, input, linkedSignal, type OnInit, output, untracked } from '@angular/core';
import { FormControl } from '@angular/forms';
import { DateTime } from 'luxon';
import { controlOf } from '~/core/forms/control-of';
import { centsOf } from '~/core/util/cents-of';
import type { SelectItem } from '~/models/select-item';
import { DatepickerComponent } from '~/ui-kit/elements/datepicker/datepicker-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { ChipTextAreaComponent } from '../chip-text-area/chip-text-area-component';
import type { PlaceholderChip } from '../chip-text-area/placeholder-chip';
import type { RuleField } from '../conditions';
import { itemsOf, textOfValue } from '../step-inputs';

const STORED_DATE = 'MM/dd/yyyy';

/** The first and the last choice open another kind of field; the others are values. */
const RELATIVE_DAYS: SelectItem<string>[] = [
  { viewValue: 'Date', value: 'date' },
  { viewValue: 'Yesterday', value: 'yesterday' },
  { viewValue: 'Today', value: 'today' },
  { viewValue: 'Tomorrow', value: 'tomorrow' },
  { viewValue: 'Monday', value: 'monday' },
  { viewValue: 'Tuesday', value: 'tuesday' },
  { viewValue: 'Wednesday', value: 'wednesday' },
  { viewValue: 'Thursday', value: 'thursday' },
  { viewValue: 'Friday', value: 'friday' },
  { viewValue: 'Saturday', value: 'saturday' },
  { viewValue: 'Sunday', value: 'sunday' },
  { viewValue: 'Custom', value: 'dateText' },
];

/** A control of a rule. Its value has the stored form: cents for money, "MM/dd/yyyy" for a day. */
@Component({
  selector: 'app-rule-field',
  imports: [
    ChipTextAreaComponent,
    DatepickerComponent,
    InputComponent,
    SelectComponent,
    SmallButtonComponent,
  ],
  templateUrl: './rule-field-component.html',
  styleUrl: './rule-field-component.scss',
})
export class RuleFieldComponent implements OnInit {
  readonly field = input.required<RuleField>();
  /** Replaces the field's own options. */
  readonly items = input<readonly SelectItem[]>();
  readonly chips = input.required<readonly PlaceholderChip[]>();
  readonly value = input<unknown>();
  readonly valueChange = output<unknown>();

  protected readonly text = computed(() => textOfValue(this.value()));
  protected readonly kind = linkedSignal(() => untracked(() => kindFor(this.field().kind, this.text())));
  protected readonly options = computed(
    () => this.items() ?? itemsOf(this.field().options ?? [], this.field().key),
  );
  /** Shows a stored choice that is no longer offered. */
  protected readonly unlisted = computed(() => ({ value: this.text(), viewValue: this.text() }));
  protected readonly chosen = controlOf(() => this.value());
  /** Keeps the text exactly as it is typed: "12." is not an amount yet. */
  protected readonly typed = new FormControl<string | number | null>(null);
  protected readonly relativeDays = RELATIVE_DAYS;

  ngOnInit(): void {
    const isMoney = this.kind() === 'money';
    this.typed.setValue(isMoney && this.text() ? Number(this.text()) / 100 : this.text());
    this.typed.valueChanges.subscribe((typed) =>
      this.valueChange.emit(isMoney ? String(centsOf(typed) ?? '') : (typed ?? '')),
    );
  }

  protected selectStringDateRange(choice: string): void {
    if (choice === 'date' || choice === 'dateText') this.switchTo(choice);
    else this.valueChange.emit(choice);
  }

  protected chooseDay(day: Date): void {
    this.valueChange.emit(DateTime.fromJSDate(day).setLocale('en-US').toFormat(STORED_DATE));
  }

  protected switchTo(kind: string): void {
    this.kind.set(kind);
    this.chosen.setValue('');
    this.valueChange.emit('');
  }
}

/** The kind of field that can show the stored value. */
function kindFor(kind: string, value: string): string {
  if (kind === 'number' || kind === 'money') return isNaN(Number(value)) ? 'text' : kind;
  if (!value || !['customDate', 'date', 'dateText'].includes(kind)) return kind;
  if (DateTime.fromFormat(value, STORED_DATE).isValid) return 'date';
  return RELATIVE_DAYS.slice(1, -1).some((day) => day.value === value) ? 'customDate' : 'dateText';
}
