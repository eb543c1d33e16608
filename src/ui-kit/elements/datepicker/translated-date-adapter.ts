import { Injectable } from '@angular/core';
import type { MatDateFormats } from '@angular/material/core';
import { LuxonDateAdapter } from '@angular/material-luxon-adapter';
import { DateTime } from 'luxon';
import { translateDateNames } from '~/core/format/date-names';
import { displayLanguage } from '~/core/translation/translation-service';

const TYPED_DATE = 'MM/dd/yyyy';

export const DATEPICKER_FORMATS: MatDateFormats = {
  parse: { dateInput: TYPED_DATE },
  display: {
    dateInput: 'LLLL d, yyyy',
    monthYearLabel: 'LLL yyyy',
    dateA11yLabel: 'LLLL d, yyyy',
    monthYearA11yLabel: 'LLLL yyyy',
  },
};

/** Calendar weeks begin on Sunday, and dates read as in the rest of the application. */
@Injectable()
export class TranslatedDateAdapter extends LuxonDateAdapter {
  constructor() {
    super();
    this.setLocale(displayLanguage());
  }

  override getFirstDayOfWeek(): number {
    return 0;
  }

  override format(date: DateTime, pattern: string): string {
    return translateDateNames(date.setLocale('en-US').toFormat(pattern));
  }

  /** Form controls may hold a `Date` or `DateTime`, an ISO text or "MM/dd/yyyy". */
  override deserialize(value: unknown): DateTime | null {
    const typed = typeof value === 'string' ? DateTime.fromFormat(value, TYPED_DATE) : null;
    const date = typed?.isValid ? typed : super.deserialize(value);
    return date?.isValid ? date : null;
  }
}
