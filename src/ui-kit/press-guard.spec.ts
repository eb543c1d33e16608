import { guardPress } from './press-guard';

it('lets one press through per half second', () => {
  vi.useFakeTimers({ now: 0, toFake: ['performance'] });
  const accepted: number[] = [];
  const press = guardPress(() => accepted.push(performance.now()));
  for (const pause of [0, 200, 400]) {
    vi.advanceTimersByTime(pause);
    press();
  }
  vi.useRealTimers();
  expect(accepted).toEqual([0, 600]);
});
