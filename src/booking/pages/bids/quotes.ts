import { nameOf } from '~/core/format/name-of';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { timeLabel } from '~/core/format/times';
import type { SelectItem } from '~/models/select-item';
import type { HomekeeperBid } from '~/models/homekeeper-bid';

/** A time that a pro offers, with all that is needed to accept it. Plain data, so it can be a page value. */
export interface QuoteTimeOption extends SelectItem<string> {
  proId: number;
  proName: string;
  date: string;
  time: string;
  /** In cents. */
  amount: number | null;
  /** In cents, for both pros if the job needs two. */
  total: number;
  instant_booking?: boolean | null;
}

export interface ParsedQuote {
  name: string;
  websiteSuffix?: string | null;
  /** The lowest price, in cents. */
  singlePrice: number | null;
  singleNotes: string;
  dates: { date: string; times: QuoteTimeOption[] }[];
}

type Rates = NonNullable<HomekeeperBid['rates']>;

/** What a bid's card shows. */
export function parseQuote(bid: HomekeeperBid): ParsedQuote {
  const name = nameOf(bid);
  const dates = (bid.rates ?? ratesOf(bid.times ?? [])).map(({ date, times }) => ({
    date,
    times: times.map(({ time, amount, price_of_others, instant_booking }, position) => ({
      // Contains the pro's id, not the bid's position: when the list changes, no other pro must be chosen.
      value: [bid.id, date, time, position].join('-'),
      viewValue: timeLabel(time),
      proId: bid.id,
      proName: name,
      date,
      time,
      amount: amount ?? bid.amount ?? null,
      total: (amount ?? bid.amount ?? 0) + (price_of_others ?? 0),
      instant_booking: instant_booking ?? bid.instant_booking,
    })),
  }));
  return { name, websiteSuffix: bid.pro_website_url_suffix, dates, ...headlineOf(bid) };
}

/** "Gus Ortega - Monday Jan 4 9:00am". */
export function slotText({ proName, date, viewValue }: QuoteTimeOption): string {
  return `${proName} - ${formatDateTime(date, 'dddd MMM d')} ${viewValue}`;
}

function headlineOf({ rates, amount, homekeeper_notes }: HomekeeperBid) {
  if (!rates) return { singlePrice: amount || null, singleNotes: homekeeper_notes ?? '' };
  const slots = rates.flatMap(({ times }) => times);
  const amounts = slots.flatMap((slot) => slot.amount ?? []);
  return {
    singlePrice: amounts.length ? Math.min(...amounts) : null,
    singleNotes: slots.map((slot) => slot.homekeeper_notes?.trim()).find(Boolean) ?? '',
  };
}

/** Turns `times`, the older form of `rates`, into `rates`. */
function ratesOf(moments: readonly string[]): Rates {
  const days = new Map<string, Rates[number]['times']>();
  for (const moment of moments) {
    const [date = '', rest = ''] = moment.split('T');
    days.set(date, [...(days.get(date) ?? []), { time: rest.slice(0, 5) }]);
  }
  return [...days].map(([date, times]) => ({ date, times }));
}
