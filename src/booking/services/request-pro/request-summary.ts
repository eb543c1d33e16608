/*
 * Turns the facts of a request into the translated texts of its summary. The functions keep no
 * state, and both layouts take the same facts, so the caller can pick either by the width of the
 * window.
 */
import { serviceTitle } from '~/core/format/service-title-pipe';
import { translate } from '~/core/translation/translation-service';
import { buildRequestTimeRangeList } from '../../shared/request-texts';
import type { SummaryRow } from '../../shared/running-summary-component';
import type { ServiceOption } from '../../shared/service-option';
import type { RequestTimeBlock } from '../booking-payloads';

export interface RequestFacts {
  service: ServiceOption | undefined;
  /** In English. */
  frequencyName: string | undefined;
  /** Markup. Empty until the frequency is chosen. */
  price: string;
  days: readonly RequestTimeBlock[];
}

export function serviceHeading({ service }: RequestFacts): string {
  return service ? serviceTitle(service.title) : translate('Select Service');
}

/** The rows below the name of the service, for wide windows. */
export function detailedRows({ service, frequencyName, price, days }: RequestFacts): SummaryRow[] {
  // "Priced later" appears even before a frequency is chosen. For a priced service, the price is
  // still empty then, which drops its row below.
  const shownPrice =
    service?.billingType === 'price_later' || !service?.price ? translate('Priced later') : price;
  // The line breaks are markup, so the row of times must be flagged as such.
  const times = [translate('Requested Times:'), ...buildRequestTimeRangeList(days)].join('<br>');
  return [
    { icon: 'refresh-outline', text: translate(frequencyName ?? 'Select Frequency') },
    ...(shownPrice ? [{ icon: 'card-outline', text: shownPrice, markup: true }] : []),
    ...(days.length ? [{ icon: 'calendar-outline', text: times, markup: true }] : []),
  ];
}

/** A row for each of the two steps, for narrow windows. */
export function stepRows(facts: RequestFacts): SummaryRow[] {
  // The non-breaking space keeps the dash on the line of the title's last word, as in "Deep Clean
  // - Weekly".
  const frequency = facts.frequencyName ? `\u00a0- ${translate(facts.frequencyName)}` : '';
  return [{ text: serviceHeading(facts) + frequency }, { text: getMobileTimeTitle(facts.days.length) }];
}

function getMobileTimeTitle(count: number): string {
  if (!count) return translate('Select Day(s)');
  return count === 1 ? translate('1 Day Requested') : translate('{count} Days Requested', { count });
}
