import { EnvironmentInjector, createEnvironmentInjector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { ApiError, TOKEN_INVALID } from '../http/api-error';
import { UtilService } from '../util/util-service';
import { SaveQueue } from './save-queue';

describe('SaveQueue', () => {
  const showError = vi.fn();
  let saves: { value: string; succeed: () => Promise<void>; fail: (error?: Error) => Promise<void> }[];
  let page: EnvironmentInjector;
  let queue: SaveQueue<string>;
  const saved = () => saves.map(({ value }) => value);

  beforeEach(() => {
    vi.useFakeTimers();
    saves = [];
    showError.mockClear();
    TestBed.configureTestingModule({ providers: [{ provide: UtilService, useValue: { showError } }] });
    page = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    queue = runInInjectionContext(
      page,
      () =>
        new SaveQueue(
          (value: string) =>
            new Promise<void>((resolve, reject) => {
              const settled = async () => void (await vi.advanceTimersByTimeAsync(0));
              saves.push({
                value,
                succeed: () => (resolve(), settled()),
                fail: (error = new Error('Refused')) => (reject(error), settled()),
              });
            }),
        ),
    );
  });
  afterEach(() => vi.useRealTimers());
  const asksBeforeLeaving = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));

  it('saves one value at a time, the newest last', async () => {
    void queue.flush();
    queue.push('H');
    queue.push('He');
    vi.advanceTimersByTime(600);
    queue.push('Hell');
    queue.push('Hello');
    queue.push('other record', 2);
    vi.advanceTimersByTime(600);
    expect(saved()).toEqual(['He']);
    await saves[0]?.succeed();
    expect(saved()).toEqual(['He', 'Hello']);
    await saves[1]?.succeed();
    await saves[2]?.succeed();
    expect(saved()).toEqual(['He', 'Hello', 'other record']);
    expect(queue.unsaved()).toBe(false);
  });

  it('shows a failure, and sends the failed value again with the next one', async () => {
    queue.push('first', 1);
    void queue.flush();
    await saves[0]?.fail();
    expect(showError).toHaveBeenCalledExactlyOnceWith('Refused', expect.anything());
    const end = showError.mock.lastCall?.[1] as Observable<unknown>;
    const [isOld, isOver] = [vi.fn(), vi.fn()];
    end.subscribe(isOld);
    vi.advanceTimersByTime(9999);
    expect(isOld).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    expect(isOld).toHaveBeenCalled();
    expect(queue.unsaved()).toBe(true);
    end.subscribe(isOver);
    queue.push('second', 2);
    expect(isOver).not.toHaveBeenCalled();
    void queue.flush();
    expect(isOver).toHaveBeenCalled();
    await saves[1]?.succeed();
    await saves[2]?.succeed();
    expect(saved()).toEqual(['first', 'first', 'second']);
  });

  it('has the browser ask while anything is unsaved, and saves what is left when the page goes', async () => {
    expect(asksBeforeLeaving()).toBe(false);
    queue.push('Hello');
    expect(asksBeforeLeaving()).toBe(true);
    await saves[0]?.fail();
    expect(asksBeforeLeaving()).toBe(true);
    await saves[1]?.fail();
    page.destroy();
    expect(saved()).toEqual(['Hello', 'Hello', 'Hello']);
    expect(asksBeforeLeaving()).toBe(true);
    await saves[2]?.succeed();
    expect(asksBeforeLeaving()).toBe(false);
  });

  it('keeps what could not be sent when the page ended, and sends it before anything newer', async () => {
    const offline = new ApiError('', 0, 0, {});
    queue.push('left behind');
    page.destroy();
    await saves[0]?.fail(offline);
    expect(asksBeforeLeaving()).toBe(true);
    await saves[1]?.fail(offline);

    const save = vi.fn().mockResolvedValue(undefined);
    const next = TestBed.runInInjectionContext(() => new SaveQueue<string>(save));
    next.push('newer');
    window.dispatchEvent(new Event('online'));
    expect([saved().length, save.mock.calls.length]).toEqual([3, 0]);
    await saves[2]?.fail();
    expect(save).toHaveBeenCalledOnce();
    expect(asksBeforeLeaving()).toBe(false);
  });

  it('gives up a refused value if the screen shows the stored one again, but not at the end of a session', async () => {
    const signedOut = new ApiError(TOKEN_INVALID, 401, 401, {});
    const save = vi.fn().mockRejectedValueOnce(signedOut).mockRejectedValue(new Error('Refused'));
    const showStored = vi.fn();
    const switches = TestBed.runInInjectionContext(() => new SaveQueue<boolean>(save, 0, showStored));
    switches.push(true, 'alerts');
    await switches.flush();
    expect([showStored.mock.calls.length, switches.unsaved()]).toEqual([0, true]);
    await switches.flush();
    await switches.flush();
    expect(save).toHaveBeenCalledTimes(2);
    expect(showStored).toHaveBeenCalledExactlyOnceWith('alerts');
    expect(switches.unsaved()).toBe(false);
  });
});
