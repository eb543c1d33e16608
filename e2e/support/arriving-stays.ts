import type { BackEnd } from '../../backend/http.ts';
import { type FeedEvent, publishFeed } from '../../backend/outside/calendar-feeds.ts';
import { sources } from '../../backend/records/source.ts';
import { sync } from '../../backend/stays/sync.ts';

/** A booking site has these stays in its calendar, which the platform then reads by itself. */
export function staysArrive(backEnd: BackEnd, account: number, feed: string, stays: FeedEvent[]): void {
  const url = publishFeed(backEnd, feed, stays);
  for (const source of backEnd.store.list(sources, account))
    if (source.url === url) sync(backEnd, account, source);
}
