import { computed } from '@angular/core';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { translate } from '~/core/translation/translation-service';
import { DurationPipe } from '~/ui-kit/layout/pipes/duration-pipe';
import { getDisplayPriceForJob, getSavingsText } from '../../services/prices/price-rules';
import type { SummaryRow } from '../../shared/running-summary-component';
import type { BookJobChoices } from './book-job-choices';

const SHORT_LABELS = new Map([
  ['1 hour cleaning (2 Pros)', '1 Hour (2 Pros)'],
  ['2.5 hour cleaning (2 Pros)', '2.5 Hours (2 Pros)'],
  ['4 hour cleaning (2 Pros)', '4 Hours (2 Pros)'],
]);
const MISSING_TIMES = ['Select First Time', 'Select Second Time', 'Select Third Time'];

/** Texts that sum up the choices so far, all translated. */
export class BookJobSummary {
  private readonly serviceLabel = computed(() => {
    const title = this.choices.service()?.title ?? 'Select Service';
    return SHORT_LABELS.get(title) ?? title;
  });
  readonly service = computed(() => serviceTitle(this.serviceLabel()));
  private readonly frequency = computed(() => {
    const item = this.choices.frequencies().find(({ value }) => value === this.choices.frequency());
    return item ? translate(item.viewValue) : '';
  });
  readonly serviceAndFrequency = computed(() =>
    [this.service(), this.frequency()].filter(Boolean).join(' - '),
  );

  readonly price = computed(() => {
    const [choice, terms] = [this.choices.priced(), this.choices.terms.prices()];
    return choice && terms && this.choices.service()?.duration ? getDisplayPriceForJob(choice, terms) : '';
  });
  readonly isSmallPrice = computed(() =>
    ['price_later', 'hourly'].includes(this.choices.service()?.billingType ?? ''),
  );
  readonly savings = computed(() => {
    const [choice, terms] = [this.choices.priced(), this.choices.terms.prices()];
    return choice?.frequency && terms ? getSavingsText(choice, terms) : '';
  });

  private readonly dates = computed(() => {
    const { times, frequency, values } = this.choices;
    return MISSING_TIMES.slice(0, times.needed()).map((missing, index) => {
      const time = times.chosen()[index];
      if (!time) return translate(times.needed() > 1 ? missing : 'Select Date & Time');
      const when = `${formatDateTime(time.date, values().isLoggingJob ? 'MMM d' : 'ddd MMM d')} ${time.viewValue}`;
      return frequency() === 'once' ? when : translate('Starts {when}', { when });
    });
  });

  readonly steps = computed(() => [this.serviceAndFrequency(), ...this.dates()].map((text) => ({ text })));

  readonly column = computed((): SummaryRow[] => {
    const { experiment } = this.choices.terms;
    const showsPrice =
      this.choices.frequency() || experiment === 'consumer-control' || experiment === 'rental-control';
    return [
      { icon: 'refresh-outline', text: this.frequency() },
      { icon: 'card-outline', text: showsPrice ? this.price() : '', markup: true },
      { icon: 'time-outline', text: this.duration() },
      ...this.dates().map((text) => ({ icon: 'calendar-outline', text })),
    ].filter(({ text }) => text);
  });

  constructor(private readonly choices: BookJobChoices) {}

  /** The duration, unless the service's name contains it. */
  private duration(): string {
    const service = this.choices.service();
    if (!service?.duration || this.serviceLabel().includes('hour')) return '';
    const hours = new DurationPipe().transform(service.duration);
    return service.billingType === 'hourly' ? `${translate('Minimum')} ${hours}` : hours;
  }
}
