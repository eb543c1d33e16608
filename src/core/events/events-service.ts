import { Injectable } from '@angular/core';
import { Subject, type Subscription } from 'rxjs';
import type { EventChannels } from './event-channels';

type Channel = keyof EventChannels;

/**
 * Carries announcements between parts that do not know each other. Only current subscribers hear them.
 *
 *     const subscription = events.subscribe('global-search:open', () => this.open());
 *     events.publish('global-search:open');
 */
@Injectable({ providedIn: 'root' })
export class EventsService {
  private readonly channels = new Map<Channel, Subject<unknown>>();

  subscribe<C extends Channel>(channel: C, handler: (data: EventChannels[C]) => void): Subscription {
    let subject = this.channels.get(channel);
    if (!subject) this.channels.set(channel, (subject = new Subject()));
    return (subject as Subject<EventChannels[C]>).subscribe(handler);
  }

  /** Returns after every handler has run. */
  publish<C extends Channel>(
    channel: C,
    ...data: EventChannels[C] extends null ? [] : [EventChannels[C]]
  ): void {
    this.channels.get(channel)?.next(data[0] ?? null);
  }

  destroy(channel: Channel): void {
    this.channels.get(channel)?.complete();
    this.channels.delete(channel);
  }
}
