import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Viewer } from '~/core/session/viewer';
import { RightSidePanelService } from './right-side-panel-service';

@Component({ template: '' })
class Page {}

function start() {
  const routes = ['task', 'job/:addressId/:jobId'].map((path) => ({ path, component: Page }));
  TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
  const panel = TestBed.inject(RightSidePanelService);
  return { panel, top: () => panel.top()?.params.all() };
}

it('stacks pages, each with its own values', async () => {
  const { panel, top } = start();
  await panel.navigateTo('task', { taskId: 1, note: 'a' });
  await panel.navigateTo('job/2/3');
  expect(top()).toEqual({ addressId: 2, jobId: 3 });
  panel.goBack();
  expect(top()).toEqual({ taskId: 1, note: 'a' });

  await panel.navigateTo('job/2/4', {}, { only: true });
  expect(panel.canGoBack()).toBe(false);

  vi.spyOn(console, 'error').mockReturnValue();
  await panel.navigateTo('no/such/page');
  await panel.navigateTo('task', { onSave: () => {} });
  expect(console.error).toHaveBeenCalledTimes(2);
  expect(top()).toEqual({ addressId: 2, jobId: 4 });
});

it('opens one page at a double click', async () => {
  const { panel, top } = start();
  for (const taskId of [1, 2, 2]) await panel.navigateTo('task', { taskId });
  panel.goBack();
  expect(top()).toEqual({ taskId: 1 });
  await panel.navigateTo('task', { taskId: 2 });
  expect(top()).toEqual({ taskId: 2 });
});

it('stays open when a page is opened while it fades out', async () => {
  vi.useFakeTimers();
  const { panel, top } = start();
  const closed = vi.fn();
  panel.afterPanelClosed().subscribe(closed);
  await panel.navigateTo('task', { taskId: 1 });
  panel.closeRightSidePanel();
  await panel.navigateTo('task', { taskId: 2 });
  vi.runAllTimers();
  expect(top()).toEqual({ taskId: 2 });
  expect(closed).not.toHaveBeenCalled();

  panel.closeRightSidePanel();
  vi.runAllTimers();
  expect(panel.isOpen()).toBe(false);
  expect(closed).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

it('hands values down to the page that is returned to', async () => {
  const { panel, top } = start();
  await panel.navigateTo('task', { taskId: 1 });
  for (const jobId of [3, 4, 5]) await panel.navigateTo(`job/2/${jobId}`);
  await panel.leavePage(panel.top()!.params, { values: { tip: 5 } });
  expect(top()).toEqual({ addressId: 2, jobId: 4, tip: 5 });
  await panel.leavePage(panel.top()!.params, { backPage: 'task', values: { proId: 7 } });
  expect(top()).toEqual({ taskId: 1, proId: 7 });
});

it('lets a page leave only itself', async () => {
  const { panel, top } = start();
  await panel.navigateTo('task', { taskId: 1 });
  await panel.navigateTo('task', { taskId: 2 });
  const saving = panel.top()!.params;
  panel.goBack();
  await panel.leavePage(saving);
  await panel.replacePage(saving, 'job/2/3');
  expect(panel.isClosing()).toBe(false);
  expect(top()).toEqual({ taskId: 1 });
});

describe('a reload', () => {
  const enter = async () => {
    const { panel } = start();
    actAs('7');
    await panel.navigateTo('task', { taskId: 1 });
    panel.top()!.params.setEntered({ entered: 'half a sentence' });
    return panel;
  };
  const actAs = (userId: string) => {
    localStorage.setItem('user_id', userId);
    TestBed.inject(Viewer).refresh();
  };
  const reload = () => {
    window.dispatchEvent(new Event('pagehide'));
    TestBed.resetTestingModule();
    return start();
  };

  it('gives what was entered back to the same page, once', async () => {
    await enter();
    reload();
    const { panel, top } = reload();
    const found = [];
    for (const taskId of [2, 1, 2, 1]) {
      await panel.navigateTo('task', { taskId });
      found.push(top()?.['entered']);
    }
    expect(found).toEqual([undefined, 'half a sentence', undefined, undefined]);
  });

  it('also gives it back if a window that turned narrow had closed the panel before', async () => {
    vi.useFakeTimers();
    const panel = await enter();
    vi.stubGlobal('innerWidth', 600);
    window.dispatchEvent(new Event('resize'));
    await vi.runAllTimersAsync();
    TestBed.tick();
    await vi.runAllTimersAsync();
    vi.unstubAllGlobals();
    vi.useRealTimers();
    expect(panel.isOpen()).toBe(false);
    const { panel: next, top } = reload();
    await next.navigateTo('task', { taskId: 1 });
    expect(top()?.['entered']).toBe('half a sentence');
  });

  it.each<[string, (panel: RightSidePanelService) => unknown]>([
    ['was discarded', (panel) => panel.closeRightSidePanel()],
    [
      'has led to a result',
      async (panel) => {
        await panel.navigateTo('job/2/3');
        await panel.replacePage(panel.top()!.params, 'job/2/4');
      },
    ],
    ['belongs to another user', () => actAs('8')],
  ])('leaves nothing of what %s', async (_, end) => {
    await end(await enter());
    const { panel, top } = reload();
    await panel.navigateTo('task', { taskId: 1 });
    expect(top()).toEqual({ taskId: 1 });
  });
});
