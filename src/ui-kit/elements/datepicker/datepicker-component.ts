import type { ElementRef } from '@angular/core';
import {
  booleanAttribute,
  Component,
  computed,
  effect,
  forwardRef,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { DateAdapter, MAT_DATE_FORMATS } from '@angular/material/core';
import { MatDatepicker, MatDatepickerInput } from '@angular/material/datepicker';
import { MAT_FORM_FIELD } from '@angular/material/form-field';
import type { DateTime } from 'luxon';
import { closeOnBack } from '~/core/navigation/close-on-back';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import { FieldFrameComponent } from '../form-field/field-frame-component';
import { FormField } from '../form-field/form-field';
import { ImageComponent } from '../image/image-component';
import { DATEPICKER_FORMATS, TranslatedDateAdapter } from './translated-date-adapter';

/** A field for a day, chosen in a calendar. The control gets a `Date` at local midnight. */
@Component({
  selector: 'vesk-datepicker',
  imports: [FieldFrameComponent, ImageComponent, MatDatepicker, MatDatepickerInput, TranslatePipe],
  templateUrl: './datepicker-component.html',
  styleUrl: './datepicker-component.scss',
  providers: [
    TranslatedDateAdapter,
    { provide: DateAdapter, useExisting: TranslatedDateAdapter },
    { provide: MAT_DATE_FORMATS, useValue: DATEPICKER_FORMATS },
  ],
  // The calendar takes its place and label from the form field around it: here, from this component.
  viewProviders: [{ provide: MAT_FORM_FIELD, useExisting: forwardRef(() => DatepickerComponent) }],
})
export class DatepickerComponent extends FormField {
  readonly placeholder = input<string | null>();
  readonly noPastDates = input(false, { transform: booleanAttribute });
  /** The earliest day that can be chosen. */
  readonly minDate = input<Date | DateTime | string | null>();
  /** Keeps a value before the earliest day. Without this, such a value is cleared. */
  readonly minSameDate = input(false, { transform: booleanAttribute });
  readonly clearable = input(false, { transform: booleanAttribute });
  readonly optionChange = output<Date>();

  protected readonly isTouch = computed(() => !this.window.isDesktopRes);
  protected readonly isOpen = signal(false);
  protected readonly date = computed(() => this.dates.deserialize(this.innerValue()));
  protected readonly earliest = computed(() => {
    const day = this.noPastDates() ? this.dates.today() : this.dates.deserialize(this.minDate());
    return day?.startOf('day') ?? null;
  });

  private readonly dates = inject(TranslatedDateAdapter);
  private readonly window = inject(WindowService);
  private readonly frame = viewChild.required(FieldFrameComponent);
  private readonly calendar = viewChild.required(MatDatepicker);

  constructor() {
    super();
    closeOnBack(this.isOpen, () => this.calendar().close());
    effect(() => {
      const earliest = this.earliest();
      if (!earliest || this.minSameDate()) return;
      const date = untracked(this.date);
      if (date && date < earliest) this.value = null;
    });
  }

  getConnectedOverlayOrigin(): ElementRef<HTMLElement> {
    return this.frame().box();
  }

  getLabelId(): string | null {
    return this.label() ? this.labelId() : null;
  }

  /** Opens the calendar at a press on the icon or the edges of the box. */
  protected pressBox(pressed: EventTarget | null) {
    const isBox = pressed === this.frame().box().nativeElement;
    if (isBox || (pressed as Element).closest('.field-icon')) this.calendar().open();
  }

  protected clear() {
    this.value = null;
  }

  protected choose(date: DateTime | null) {
    if (!date) return;
    const day = date.startOf('day').toJSDate();
    this.value = day;
    this.optionChange.emit(day);
  }
}
