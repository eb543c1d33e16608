import ICAL from 'ical.js';
import { DateTime, IANAZone } from 'luxon';

// Also reads days without the mark ";VALUE=DATE", as in many feeds.
ICAL.design.strict = false;

export interface FeedStay {
  uid: string;
  isCancelled: boolean;
  /** Date and time at the property. An event of whole days has no times. */
  check_in: { date: string; time: string | null };
  check_out: { date: string; time: string | null };
  summary: string | null;
  description: string | null;
}

/** Why a feed can't be read, in words for the host. */
export class UnreadableFeed extends Error {}

/** Reads all events, or fails: if one was left out, its stay would count as cancelled. */
export function readFeed(text: string, timezone: string): FeedStay[] {
  const content = text.trim();
  if (!content) throw new UnreadableFeed('The feed is empty.');
  if (!/^BEGIN:VCALENDAR/i.test(content)) throw new UnreadableFeed('The feed is not a calendar.');
  if (!/END:VCALENDAR$/i.test(content)) throw new UnreadableFeed('The feed is cut off.');
  try {
    const events = ICAL.Component.fromString(content).getAllSubcomponents('vevent');
    return events.map((event) => readEvent(event, timezone));
  } catch (error) {
    if (error instanceof UnreadableFeed) throw error;
    throw new UnreadableFeed('The calendar in the feed is damaged.', { cause: error });
  }
}

function readEvent(component: ICAL.Component, timezone: string): FeedStay {
  const event = new ICAL.Event(component);
  const zoneOf = (name: string) => component.getFirstProperty(name)?.getFirstParameter('tzid');
  const check_in = atProperty(event.startDate, zoneOf('dtstart'), timezone);
  const check_out = atProperty(event.endDate, zoneOf('dtend') ?? zoneOf('dtstart'), timezone);
  if (`${check_out.date}${check_out.time ?? '24'}` < `${check_in.date}${check_in.time ?? ''}`) {
    throw new UnreadableFeed('An event of the feed ends before it begins.');
  }
  return {
    uid: event.uid || `${check_in.date}/${check_out.date}`,
    isCancelled: String(component.getFirstPropertyValue('status')).toUpperCase() === 'CANCELLED',
    check_in,
    check_out,
    summary: event.summary || null,
    description: event.description || null,
  };
}

/** The time at the property. A time without a zone is local. Feeds often name a zone without defining it. */
function atProperty(time: ICAL.Time, named: string | undefined, timezone: string): FeedStay['check_in'] {
  if (time.isDate) return { date: time.toString(), time: null };
  const moment =
    time.zone === ICAL.Timezone.localTimezone
      ? DateTime.fromISO(time.toString(), { zone: named && IANAZone.isValidZone(named) ? named : timezone })
      : DateTime.fromSeconds(time.toUnixTime());
  const local = moment.setZone(timezone);
  return { date: local.toFormat('yyyy-MM-dd'), time: local.toFormat('HH:mm') };
}
