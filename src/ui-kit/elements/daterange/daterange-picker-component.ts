import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  effect,
  inject,
  Injector,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { DateAdapter, MAT_DATE_FORMATS } from '@angular/material/core';
import {
  MatDateRangeInput,
  MatDateRangePicker,
  MatEndDate,
  MatStartDate,
} from '@angular/material/datepicker';
import type { DateTime } from 'luxon';
import { closeOnBack } from '~/core/navigation/close-on-back';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import type { SelectItem } from '~/models/select-item';
import { TranslatedDateAdapter } from '../datepicker/translated-date-adapter';
import { FieldFrameComponent } from '../form-field/field-frame-component';
import { FormField } from '../form-field/form-field';
import { ImageComponent } from '../image/image-component';
import { ChoiceComponent } from '../select/choice-component';
import type { ChoiceField } from '../select/choice-field';
import { choiceText } from '../select/choice-text';
import type { DateRange } from './date-range';
import { chosenPeriod, DATE_RANGE_OPTIONS, dateRangeOf } from './date-range';

const FORMATS = {
  parse: { dateInput: ['M/d/yyyy', 'LLL d, yyyy'] },
  display: {
    dateInput: 'LLL d, yyyy',
    monthYearLabel: 'LLL yyyy',
    dateA11yLabel: 'LLLL d, yyyy',
    monthYearA11yLabel: 'LLLL yyyy',
  },
};

/** A period from a list, or two days chosen in a calendar. Works on a form group of the page. */
@Component({
  selector: 'vesk-daterange',
  imports: [
    ChoiceComponent,
    FieldFrameComponent,
    ImageComponent,
    MatDateRangeInput,
    MatDateRangePicker,
    MatEndDate,
    MatStartDate,
    TranslatePipe,
  ],
  templateUrl: './daterange-picker-component.html',
  styleUrl: './daterange-picker-component.scss',
  providers: [
    TranslatedDateAdapter,
    { provide: DateAdapter, useExisting: TranslatedDateAdapter },
    { provide: MAT_DATE_FORMATS, useValue: FORMATS },
  ],
  host: { '[class.desktop-header-field]': 'header()' },
})
export class DaterangePickerComponent extends FormField<DateRange> {
  /** Holds `customStringSelect`, `start` and `end`. */
  readonly dateRangeForm = input<FormGroup | null>();
  readonly selectOptions = input<readonly SelectItem<string>[] | null>();
  /** The period chosen at the start, when the form names none. */
  readonly rangeOption = input<string | boolean | null>();
  override readonly label = input<string | null | undefined>('Date Range');
  override readonly icon = input<string | null | undefined>('assets/svg/calendar.svg');
  readonly header = input(false, { transform: booleanAttribute });

  readonly stringDateOption = output<string>();
  readonly customDateOption = output<DateRange>();

  protected readonly isTouch = computed(() => !this.window.isDesktopRes);
  protected readonly isOpen = signal(false);
  protected readonly key = chosenPeriod(this.innerValue, this.rangeOption);
  protected readonly isCustom = computed(() => this.key() === 'custom');
  protected readonly start = computed(() => this.dates.deserialize(this.innerValue()?.start));
  protected readonly end = computed(() => this.dates.deserialize(this.innerValue()?.end));

  private readonly options = computed(() => this.selectOptions() ?? DATE_RANGE_OPTIONS);
  /** The list of periods. The whole box opens it, or only the arrows while the box shows two days. */
  protected readonly periods: ChoiceField = {
    id: computed(() => (this.isCustom() ? `${this.id()}-period` : this.id())),
    labelId: this.labelId,
    errorId: this.errorId,
    label: computed(() => (this.isCustom() ? 'Period' : this.label())),
    hasLabel: computed(() => !!this.label() && !this.isCustom()),
    helperText: this.helperText,
    isDisabled: this.isDisabled,
    invalid: this.invalid,
    options: this.options,
    innerValue: this.key,
    text: computed(() => choiceText(this.options(), this.key())),
    multiple: signal(false),
    hasSearch: signal(false),
    searchPlaceholder: signal(''),
    choose: (key) => this.choose(String(key)),
  };

  private readonly dates = inject(TranslatedDateAdapter);
  private readonly window = inject(WindowService);
  private readonly injector = inject(Injector);
  private readonly choice = viewChild(ChoiceComponent);
  private readonly calendar = viewChild(MatDateRangePicker);
  /** The last complete period. It comes back if the calendar is closed before both days are chosen. */
  private previous: DateRange | null = null;

  constructor() {
    super();
    closeOnBack(this.isOpen, () => this.calendar()?.close());
    effect(() => {
      if (this.header()) untracked(() => this.dateRangeForm()?.patchValue(dateRangeOf('all_time')));
    });
  }

  /** Opens the list of periods, for a page that has a button of its own for it. */
  open() {
    this.choice()?.open();
  }

  protected override followedControl() {
    return this.dateRangeForm();
  }

  protected setDay(end: 'start' | 'end', date: DateTime | null) {
    const form = this.dateRangeForm();
    form?.patchValue({ [end]: date?.startOf('day').toJSDate() ?? null });
    const range = form?.value as DateRange;
    // Waits for the end if the start was chosen in the calendar. A typed start changes a complete period.
    if (end === 'start' && this.calendar()?.opened) return;
    if (!range.start || !range.end) return;
    this.previous = range;
    this.customDateOption.emit(range);
  }

  protected onCalendarClosed() {
    this.isOpen.set(false);
    const { start, end } = this.dateRangeForm()?.value as DateRange;
    if ((!start || !end) && this.previous) this.dateRangeForm()?.patchValue(this.previous);
  }

  private choose(key: string) {
    const form = this.dateRangeForm();
    this.previous = { ...dateRangeOf(this.key() ?? 'all_time'), ...(form?.value as DateRange) };
    form?.patchValue(dateRangeOf(key));
    if (key !== 'custom') this.stringDateOption.emit(key);
    else afterNextRender(() => this.calendar()?.open(), { injector: this.injector });
  }
}
