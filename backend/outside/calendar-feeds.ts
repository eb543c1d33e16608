import ICAL from 'ical.js';
import { nowInMs } from '../clock.ts';
import { fail, isLocal, type App, type BackEnd } from '../http.ts';
import { kind, platform, type Store } from '../store.ts';

// Plays the booking sites whose calendars hosts connect. Each feed is a text with a name.

const feeds = kind<{ name: string; text: string }>('calendar-feed', ({ name }) => name);

/** A stay of whole days, as "yyyy-MM-dd". */
export interface FeedEvent {
  uid: string;
  check_in_date: string;
  check_out_date: string;
  summary?: string;
  isCancelled?: boolean;
}

export function calendarText(events: FeedEvent[]): string {
  const calendar = new ICAL.Component('vcalendar');
  calendar.addPropertyWithValue('version', '2.0');
  calendar.addPropertyWithValue('prodid', '-//VESK//Local feeds//EN');
  for (const { uid, check_in_date, check_out_date, summary = 'Reserved', isCancelled } of events) {
    const event = new ICAL.Component('vevent');
    event.addPropertyWithValue('uid', uid);
    event.addPropertyWithValue('dtstamp', ICAL.Time.fromJSDate(new Date(nowInMs()), true));
    event.addPropertyWithValue('dtstart', ICAL.Time.fromDateString(check_in_date));
    event.addPropertyWithValue('dtend', ICAL.Time.fromDateString(check_out_date));
    event.addPropertyWithValue('summary', summary);
    if (isCancelled) event.addPropertyWithValue('status', 'CANCELLED');
    calendar.addSubcomponent(event);
  }
  return `${calendar.toString()}\r\n`;
}

/** Only the path is read, so the address works on every port. */
export const feedAddress = (name: string, origin = 'http://localhost'): string =>
  `${origin}/local/feeds/${name}.ics`;

/** Publishes or changes a feed, made of these stays or any text. Returns its address. */
export function publishFeed(
  { store }: Pick<BackEnd, 'store'>,
  name: string,
  content: FeedEvent[] | string,
): string {
  store.put(feeds, platform, { name, text: typeof content === 'string' ? content : calendarText(content) });
  return feedAddress(name);
}

export function feedName(address: string): string | undefined {
  const url = URL.parse(address);
  return url && isLocal(url.hostname)
    ? /^\/local\/feeds\/([\w-]+)(\.ics)?$/.exec(url.pathname)?.[1]
    : undefined;
}

/** Replaces a GET request to this address: nothing leaves the machine. */
export const fetchFeed = (store: Store, address: string): string | undefined =>
  store.find(feeds, feedName(address) ?? '')?.text;

export function calendarFeeds(app: App): void {
  app.get('/local/feeds', (c) => {
    const { origin } = new URL(c.req.url);
    return c.json(
      c.var.store.list(feeds, platform).map(({ name }) => ({ name, url: feedAddress(name, origin) })),
    );
  });
  app.get('/local/feeds/:name', (c) =>
    c.body(fetchFeed(c.var.store, c.req.url) ?? fail(404, 'There is no such feed.'), 200, {
      'Content-Type': 'text/calendar; charset=utf-8',
    }),
  );
}
