import { Injectable, inject, signal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { type Observable, Subject, filter } from 'rxjs';
import { environment } from '../environment/environment';
import { api } from '../http/api';
import { AuthState } from '../session/auth-state';

export interface SseEvent<T = unknown> {
  type: string;
  id: string | null;
  /** Null if events may have been missed. Then read the records again. */
  data: T | null;
}

export type SseConnectionState = 'disconnected' | 'connecting' | 'connected' | 'error';

const FIRST_RETRY_MS = 1000;
const LAST_RETRY_MS = 60_000;

/**
 * The one live connection to the back end, open while the window is visible: over HTTP/1.1 a browser keeps only six
 * connections to a server, and hidden tabs would take them all. After an interruption, it goes on from the last event
 * delivered. While `connectionState` is not "connected", poll for live data instead.
 *
 *     sse.on<ChatUpdate>('concierge_chat.updated').subscribe(({ data }) => …);
 */
@Injectable({ providedIn: 'root' })
export class SseService {
  private readonly authState = inject(AuthState);
  private readonly state = signal<SseConnectionState>('disconnected');
  readonly connectionState = this.state.asReadonly();

  private readonly events = new Subject<SseEvent>();
  private stream: EventSource | null = null;
  private token: string | null = null;
  private eventTypes: readonly string[] = [];
  private lastEventId: string | null = null;
  private wasConnected = false;
  private retryDelay = FIRST_RETRY_MS;
  private retryTimer?: ReturnType<typeof setTimeout>;
  private followsWindow = false;

  /** Opens the connection unless it is open already. Replaces the connection of another account. */
  connect(eventTypes: readonly string[]): void {
    const token = this.authState.token();
    if (this.token !== null && this.token !== token) this.disconnect();
    if (this.isOpen()) return;
    this.token = token;
    this.eventTypes = eventTypes;
    this.followWindow();
    if (!document.hidden) this.open();
  }

  /** Ends the connection for good: the next connection does not go on from the last event. */
  disconnect(): void {
    this.close();
    this.token = null;
    this.eventTypes = [];
    this.lastEventId = null;
    this.wasConnected = false;
  }

  /** Opens the connection again after the window was hidden, or the phone app in the background. */
  reconnect(): void {
    if (this.token !== null && !this.isOpen()) this.open();
  }

  /** The events of a type from now on. */
  on<T>(type: string): Observable<SseEvent<T>> {
    return this.events.pipe(filter((event): event is SseEvent<T> => event.type === type));
  }

  private isOpen(): boolean {
    return this.stream !== null || this.retryTimer !== undefined;
  }

  private open(): void {
    if (!this.token) {
      this.state.set('error');
      return;
    }
    this.state.set('connecting');
    // The address carries the token: it must reach no log and no trace.
    const parameters = api`${{ access_token: this.token, last_event_id: this.lastEventId }}`;
    const types = this.eventTypes.map((type) => api`&events%5B%5D=${type}`).join('');
    const stream = new EventSource(`${environment.api_url}api/v1/customer/sse?${parameters}${types}`);
    this.stream = stream;
    stream.onopen = () => {
      this.retryDelay = FIRST_RETRY_MS;
      this.state.set('connected');
      if (this.wasConnected && !this.lastEventId) this.tellGap();
      this.wasConnected = true;
    };
    stream.onerror = () => this.retryLater();
    for (const type of this.eventTypes) stream.addEventListener(type, (event) => this.deliver(event));
  }

  /**
   * Opens a new connection later. The browser's own retry would repeat the address with its old "last_event_id", and
   * gives up on an error status.
   */
  private retryLater(): void {
    this.close();
    this.state.set('error');
    this.retryTimer = setTimeout(() => {
      this.retryTimer = undefined;
      this.open();
    }, this.retryDelay);
    this.retryDelay = Math.min(this.retryDelay * 2, LAST_RETRY_MS);
  }

  private close(): void {
    clearTimeout(this.retryTimer);
    this.retryTimer = undefined;
    this.stream?.close();
    this.stream = null;
    this.state.set('disconnected');
  }

  /** Says that events may have been missed. The back end can send them only if there is an event to go on from. */
  private tellGap(): void {
    for (const type of this.eventTypes) this.events.next({ type, id: null, data: null });
  }

  private deliver({ type, lastEventId, data }: MessageEvent<string>): void {
    // An event without an id of its own repeats the last id.
    const id = lastEventId && lastEventId !== this.lastEventId ? lastEventId : null;
    if (id) this.lastEventId = id;
    try {
      this.events.next({ type, id, data: JSON.parse(data) as unknown });
    } catch (error) {
      console.error(`[SSE] Failed to parse event data for "${type}":`, error);
    }
  }

  private followWindow(): void {
    if (this.followsWindow) return;
    this.followsWindow = true;
    const follow = (isActive: boolean) => (isActive ? this.reconnect() : this.close());
    document.addEventListener('visibilitychange', () => follow(!document.hidden));
    if (!Capacitor.isNativePlatform()) return;
    // The phone's system silently cuts the connections of an app in the background.
    void import('@capacitor/app').then(({ App }) =>
      App.addListener('appStateChange', ({ isActive }) => follow(isActive)),
    );
  }
}
