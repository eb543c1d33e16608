import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { minutesOf, timeOf } from '~/core/format/times';
import { translate } from '~/core/translation/translation-service';
import { escapeHtml } from '~/ui-kit/elements/text/escape-html';
import type { RequestTimeBlock } from '../services/booking-payloads';

/** What the sentence needs of a pro request's card. */
interface ProRequestCard {
  template_data: {
    homekeeper?: { homekeeper_name: string } | null;
    availability_request?: { frequency: string; service_type_details: { name: string } } | null;
  };
}

const FREQUENCY_WORDS: Record<string, string> = {
  every_four_weeks: 'every four weeks',
  every_other_week: 'every other week',
  every_week: 'every week',
  twice_a_week: 'twice a week',
  thrice_a_week: 'three times a week',
  every_day: 'every day',
};

/** The sentence above the offered times, as plain translated text. */
export function getProRequestBody({ template_data: data }: ProRequestCard): string {
  const request = data.availability_request;
  const frequency = FREQUENCY_WORDS[request?.frequency ?? ''];
  const words = [serviceTitle(request?.service_type_details.name ?? ''), frequency && translate(frequency)];
  return translate('You requested {pro} for a {service} during one of these times:', {
    pro: data.homekeeper?.homekeeper_name ?? '',
    service: words.filter(Boolean).join(' '),
  });
}

/** A line of markup for each day: "<b>Mon Jan 6</b>: 8:00am-10:00am, 1:00pm-3:00pm". */
export function buildRequestTimeRangeList(blocks: readonly RequestTimeBlock[]): string[] {
  return blocks.map(({ date, times }) => {
    const ranges = times.map((range) => `${clock(range.start_time)}-${clock(range.end_time)}`);
    return `<b>${day(date)}</b>: ${ranges.join(', ')}`;
  });
}

/** A line of markup for each day: "<b>Mon Jan 6: </b>8:00am, 9:30am". */
export function buildRequestTimeList(days: readonly { date: string; times: readonly string[] }[]): string[] {
  return days.map(({ date, times }) => `<b>${day(date)}: </b>${times.map(clock).join(', ')}`);
}

/** Turns half-hour slots, "08:00|08:30|10:00", into ranges. Adjacent slots become one. */
export function parseRanges(slots: string): { start: string; end: string }[] {
  const ranges: { start: string; end: string }[] = [];
  for (const start of slots.split('|').filter(Boolean)) {
    const end = timeOf((minutesOf(start) + 30) % (24 * 60));
    const last = ranges.at(-1);
    if (last?.end === start) last.end = end;
    else ranges.push({ start, end });
  }
  return ranges;
}

function day(date: string): string {
  return escapeHtml(formatDateTime(date, 'ddd MMM d'));
}

function clock(time: string): string {
  return formatDateTime(time, 'h:mma');
}
