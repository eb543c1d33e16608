import type { ElementRef } from '@angular/core';
import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  effect,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { DateTime } from 'luxon';
import { translateDateNames } from '~/core/format/date-names';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { SelectItem } from '~/models/select-item';
import type { DateRange } from '../daterange/date-range';
import { chosenPeriod, dateRangeOf, HEADER_DATE_OPTIONS, isoText } from '../daterange/date-range';
import { CustomValueAccessor } from '../form-field/custom-value-accessor';
import { ButtonComponent } from '../button/button-component';
import { ImageComponent } from '../image/image-component';
import { PopoverComponent } from '../../layout/popover/popover-component';
import { RowComponent } from '../row/row-component';

/** Chooses the period in a header or filter bar. The days of a custom period are sent as ISO texts. */
@Component({
  selector: 'vesk-header-datepicker',
  imports: [ButtonComponent, ImageComponent, PopoverComponent, RowComponent, TranslatePipe],
  templateUrl: './header-datepicker-component.html',
  styleUrl: './header-datepicker-component.scss',
  host: {
    '[class.outline]': "appearance() === 'outline'",
  },
})
export class HeaderDatepickerComponent extends CustomValueAccessor<DateRange> {
  /** Holds `customStringSelect`, `start` and `end`. The field works without it too. */
  readonly dateRangeForm = input<FormGroup | null>();
  readonly selectOptions = input<readonly SelectItem<string>[] | null>();
  readonly rangeOption = input<string | null>();
  /** Shown above the field when its appearance is "outline". */
  readonly label = input('');
  readonly icon = input<string | null>();
  /** If set, the field starts with "All Time", unless `rangeOption` names a period. */
  readonly header = input(false, { transform: booleanAttribute });
  readonly appearance = input('standard');

  readonly stringDateOption = output<string>();
  readonly customDateOption = output<{ start: string; end: string }>();

  protected readonly isOpen = signal(false);
  protected readonly options = computed(() => this.selectOptions() ?? HEADER_DATE_OPTIONS);
  protected readonly key = chosenPeriod(this.innerValue, this.rangeOption);
  /** Whether boxes for two days stand in place of the list. */
  protected readonly isChoosingDays = signal(false);
  protected readonly firstDay = signal('');
  protected readonly lastDay = signal('');
  protected readonly text = computed(() => {
    const { start, end } = this.innerValue() ?? {};
    if (this.key() === 'custom' && start && end) return [start, end].map(dayText).join(' - ');
    const chosen = this.options().find((option) => option.value === this.key());
    return translate(chosen?.viewValue ?? 'All Time');
  });

  private readonly firstDayBox = viewChild<ElementRef<HTMLInputElement>>('firstDayBox');

  constructor() {
    super();
    effect(() => {
      if (this.header() && !this.rangeOption()) untracked(() => this.setRange(dateRangeOf('all_time')));
    });
    afterRenderEffect(() => this.firstDayBox()?.nativeElement.focus());
  }

  protected override followedControl() {
    return this.dateRangeForm();
  }

  protected toggle() {
    this.isChoosingDays.set(false);
    this.isOpen.update((isOpen) => !isOpen);
  }

  protected choose(key: string) {
    if (key === 'custom') {
      this.firstDay.set('');
      this.lastDay.set('');
      this.isChoosingDays.set(true);
      return;
    }
    this.setRange(dateRangeOf(key));
    this.stringDateOption.emit(key);
    this.isOpen.set(false);
  }

  protected apply(event: Event) {
    event.preventDefault();
    const start = isoText(DateTime.fromISO(this.firstDay()).startOf('day'));
    const end = isoText(DateTime.fromISO(this.lastDay()).endOf('day'));
    this.setRange({ customStringSelect: 'custom', start, end });
    this.customDateOption.emit({ start, end });
    this.isOpen.set(false);
  }

  protected readonly cancel = () => this.isOpen.set(false);

  private setRange(range: DateRange) {
    this.innerValue.set(range);
    this.key.set(range.customStringSelect ?? null);
    this.dateRangeForm()?.patchValue(range);
  }
}

function dayText(date: Date | string): string {
  const day =
    typeof date === 'string' ? DateTime.fromISO(date, { setZone: true }) : DateTime.fromJSDate(date);
  return translateDateNames(day.setLocale('en-US').toFormat('LLL d'));
}
