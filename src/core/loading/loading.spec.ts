import { TestBed } from '@angular/core/testing';
import { noteOpenModal } from '../modal/open-modals';
import { Loading, loadingBarShown, loadingBox, resetLoadingBars } from './loading';
import { LoadingStateService } from './loading-state-service';

const tick = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);
const work = (milliseconds: number) => new Promise<string>((done) => setTimeout(done, milliseconds, 'done'));

class Page {
  private readonly milliseconds = 1000;

  @Loading({ bar: true })
  load(factor: number) {
    return work(this.milliseconds * factor);
  }

  @Loading()
  async fail() {
    await work(10);
    throw new Error('no');
  }
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('shows the bars until the last operation has settled or its time is up', async () => {
  const page = new Page();
  const first = page.load(1);
  void page.load(30);
  expect(loadingBarShown()).toBe(true);
  expect(loadingBox.any()).toBe(false);
  await tick(1000);
  await expect(first).resolves.toBe('done');
  expect(loadingBarShown()).toBe(true);
  await tick(19_000);
  expect(loadingBarShown()).toBe(false);
});

it('does not let an operation of the former page hide the bar of the next', async () => {
  const page = new Page();
  void page.load(1);
  resetLoadingBars();
  expect(loadingBarShown()).toBe(false);
  void page.load(2);
  await tick(1000);
  expect(loadingBarShown()).toBe(true);
  await tick(1000);
  expect(loadingBarShown()).toBe(false);
});

it('hides the box after a failure, which reaches the caller', async () => {
  const failed = expect(new Page().fail()).rejects.toThrow('no');
  expect(loadingBox.any()).toBe(true);
  await tick(10);
  await failed;
  expect(loadingBox.any()).toBe(false);
});

it('lets a modal be used that the running action has opened', async () => {
  const state = TestBed.inject(LoadingStateService);
  const action = state.run(async () => {
    await work(10);
    const close = noteOpenModal();
    await work(100);
    close();
    await work(20_000);
  });
  expect(state.loading).toBe(true);
  await tick(10);
  expect(state.loading).toBe(false);
  const inModal = state.run(() => work(10));
  expect(state.loading).toBe(true);
  await tick(10);
  await inModal;
  expect(state.loading).toBe(false);
  await tick(90);
  expect(state.loading).toBe(true);
  expect(state.covered()).toBe(true);
  await tick(15_000);
  expect([state.loading, state.covered()]).toEqual([true, false]);
  await tick(5000);
  await action;
  expect(state.loading).toBe(false);
});
