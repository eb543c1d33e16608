import { TestBed } from '@angular/core/testing';
import { AuthState } from '../session/auth-state';
import { SSE_EVENT_TYPES } from './sse-event-types';
import { SseService } from './sse-service';

class FakeEventSource extends EventTarget {
  static opened: FakeEventSource[] = [];
  onopen?: () => void;
  onerror?: () => void;
  isClosed = false;
  readonly parameters: [string, string][];

  constructor(address: string) {
    super();
    this.parameters = [...new URL(address).searchParams];
    FakeEventSource.opened.push(this);
  }

  close() {
    this.isClosed = true;
  }

  push(data: string, lastEventId = '') {
    this.dispatchEvent(new MessageEvent('notification.received', { data, lastEventId }));
  }
}

describe('SseService', () => {
  const types = SSE_EVENT_TYPES.map((type) => ['events[]', type]);
  const current = () => FakeEventSource.opened.at(-1) as FakeEventSource;
  let sse: SseService;

  beforeEach(() => {
    vi.useFakeTimers();
    vi.stubGlobal('EventSource', FakeEventSource);
    FakeEventSource.opened = [];
    localStorage.clear();
    TestBed.inject(AuthState).store('guest', 'Bearer');
    sse = TestBed.inject(SseService);
    sse.connect(SSE_EVENT_TYPES);
  });
  afterEach(() => {
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });

  it('goes on from the last event after an interruption', () => {
    const received: unknown[] = [];
    sse.on('notification.received').subscribe(({ id, data }) => received.push([id, data]));
    expect(current().parameters).toEqual([['access_token', 'guest'], ...types]);
    current().onopen?.();
    expect(sse.connectionState()).toBe('connected');

    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    current().push('{"a":1}', '5');
    current().push('{"a":2}', '5');
    current().push('no JSON', '6');
    expect(received).toEqual([
      ['5', { a: 1 }],
      [null, { a: 2 }],
    ]);

    current().onerror?.();
    expect([sse.connectionState(), current().isClosed]).toEqual(['error', true]);
    vi.advanceTimersByTime(1000);
    expect(current().parameters).toEqual([['access_token', 'guest'], ['last_event_id', '6'], ...types]);
  });

  it('says that events may have been missed if the interruption came before the first event', () => {
    const received: unknown[] = [];
    sse.on('notification.received').subscribe(({ data }) => received.push(data));
    current().onopen?.();
    current().onerror?.();
    vi.advanceTimersByTime(1000);
    expect(received).toEqual([]);
    current().onopen?.();
    expect(received).toEqual([null]);
  });

  it('closes the connection while the window is hidden, and then goes on from the last event', () => {
    const show = (isShown: boolean) => {
      vi.spyOn(document, 'hidden', 'get').mockReturnValue(!isShown);
      document.dispatchEvent(new Event('visibilitychange'));
    };
    current().push('{}', '5');
    show(false);
    sse.connect(SSE_EVENT_TYPES);
    vi.advanceTimersByTime(100_000);
    expect(FakeEventSource.opened.map(({ isClosed }) => isClosed)).toEqual([true]);
    show(true);
    expect(current().parameters).toEqual([['access_token', 'guest'], ['last_event_id', '5'], ...types]);
  });

  it('replaces the connection of a guest who signs in, and no other', () => {
    current().push('{}', '5');
    sse.connect(SSE_EVENT_TYPES);
    expect(FakeEventSource.opened).toHaveLength(1);

    TestBed.inject(AuthState).store('customer', 'Bearer');
    sse.connect(SSE_EVENT_TYPES);
    expect(FakeEventSource.opened.map(({ isClosed }) => isClosed)).toEqual([true, false]);
    expect(current().parameters).toEqual([['access_token', 'customer'], ...types]);
  });
});
