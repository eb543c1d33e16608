import { BrowserPlatformLocation, Location, PlatformLocation } from '@angular/common';
import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, provideRouter, Router, RouteReuseStrategy, withRouterConfig } from '@angular/router';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageLocation } from '~/core/navigation/page-location';
import { PageOutlet } from '~/core/navigation/page-outlet';
import { PageParams } from '~/core/navigation/page-params';
import { onPageHidden, onPageShown } from '~/core/navigation/page-visibility';
import { CustomRouteReuseStrategy } from './custom-route-reuse-strategy';

const log: string[] = [];

@Component({ template: '' })
class Page {
  readonly params = inject(PageParams);

  constructor() {
    onPageShown(() => log.push('shown'));
    onPageHidden(() => log.push('hidden'));
  }
}

@Component({ imports: [PageOutlet], template: '<app-page-outlet />' })
class Frame {}

let refuses = false;

function start() {
  const routes = ['schedule', 'messages', 'job/:addressId/:token'].map((path) => ({ path, component: Page }));
  const refused = { path: 'refused', component: Page, canActivate: [() => !refuses] };
  TestBed.configureTestingModule({
    providers: [
      provideRouter(
        [...routes, refused],
        withRouterConfig({ onSameUrlNavigation: 'reload', canceledNavigationResolution: 'computed' }),
      ),
      // The browser's real history, not the tests' stand-in.
      { provide: PlatformLocation, useClass: BrowserPlatformLocation },
      { provide: Location, useExisting: PageLocation },
      { provide: RouteReuseStrategy, useExisting: CustomRouteReuseStrategy },
    ],
  });
  const frame = TestBed.createComponent(Frame);
  frame.detectChanges();
  TestBed.inject(Router).initialNavigation();
  const page = () => frame.debugElement.children[1]?.componentInstance as Page;
  return { navCtrl: TestBed.inject(CustomNavController), page };
}

beforeEach(() => {
  history.replaceState(null, '', '/');
  log.length = 0;
  refuses = false;
});

it('gives a page what its opener passed and the ids of its path, which win', async () => {
  const { navCtrl, page } = start();
  const values = { addressId: 9, note: { text: 'a' } };
  await navCtrl.navigateForward('job/12/34', values);
  values.note.text = 'changed by the opener';
  expect(page().params.all()).toEqual({ addressId: 12, token: '34', note: { text: 'a' } });
});

it('keeps the page object while path, ids and opening values are the same', async () => {
  const { navCtrl, page } = start();
  await navCtrl.navigateForward('job/1/a', { tab: 1 });
  const first = page();
  first.params.set({ tab: 2 });
  await navCtrl.navigateForward('job/1/a?q=1', { tab: 1 });
  expect(page()).toBe(first);
  expect(history.state).toMatchObject({ tab: 2 });

  for (const [address, values] of [
    ['job/2/a', { tab: 1 }],
    ['job/2/a', { tab: 3 }],
    ['job/2/a', {}],
  ] as const) {
    const former = page();
    await navCtrl.navigateForward(address, values);
    expect(page()).not.toBe(former);
  }
});

it('goes back through pages of one path, each with its own values', async () => {
  const { navCtrl, page } = start();
  await navCtrl.navigateForward('job/1/a', { step: 1 });
  page().params.set({ draft: 'x' });
  await navCtrl.navigateForward('job/1/a', { step: 2 });
  await navCtrl.back();
  expect(page().params.all()).toEqual({ addressId: 1, token: 'a', step: 1, draft: 'x' });
});

it('writes what is typed into the history now and then, and loses no word on the way out', async () => {
  const { navCtrl, page } = start();
  await navCtrl.navigateForward('job/1/a');
  const write = vi.spyOn(history, 'replaceState');
  const type = (text: string) => {
    for (const end of text.split('').keys()) page().params.set({ note: text.slice(0, end + 1) });
  };
  type('Half a sentence');
  expect(write).toHaveBeenCalledTimes(1);
  window.dispatchEvent(new Event('beforeunload'));
  expect(history.state).toMatchObject({ note: 'Half a sentence' });

  await navCtrl.navigateForward('job/2/a');
  type('Half a word');
  await navCtrl.back();
  expect(page().params.get('note')).toBe('Half a sentence');
  const arrived = new Promise((done) =>
    TestBed.inject(Router).events.subscribe((e) => e instanceof NavigationEnd && done(e)),
  );
  history.forward();
  await arrived;
  expect(page().params.get('note')).toBe('Half a word');
});

it('steps back to a page and hands it values, without adding to the history', async () => {
  const { navCtrl, page } = start();
  await navCtrl.navigateForward('job/1/a?tab=2', { draft: 'x', pro: 1 });
  await navCtrl.navigateForward('job/2/a');
  await navCtrl.navigateForward('job/3/a');
  await navCtrl.navigateBack('job/1/a', { pro: 7 });
  expect(page().params.all()).toEqual({ addressId: 1, token: 'a', draft: 'x', pro: 7 });
  expect(location.search).toBe('?tab=2');

  const behind = TestBed.inject(PageLocation).behind;
  expect(behind).not.toContain('/job/3/a');
  await navCtrl.navigateBack('messages');
  expect(location.pathname).toBe('/messages');
  expect(TestBed.inject(PageLocation).behind).toEqual(behind);
});

it('returns a main page alive from its own path with other values', async () => {
  const { navCtrl, page } = start();
  await navCtrl.navigateForward('schedule', { day: 1 });
  const first = page();
  await navCtrl.navigateForward('schedule', { day: 2 });
  await navCtrl.back();
  expect(page()).toBe(first);
  expect(log).toEqual(['hidden', 'shown']);
});

it('leaves the values alone when a guard refuses to leave', async () => {
  const { navCtrl } = start();
  await navCtrl.navigateForward('job/1/a', { step: 1 });
  refuses = true;
  await expect(navCtrl.navigateForward('refused')).resolves.toBe(false);
  expect(history.state).toMatchObject({ step: 1 });
});

it('keeps main pages for three hours and tells them when they go and come back', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const { navCtrl, page } = start();
  await navCtrl.navigateForward('schedule');
  const schedule = page();
  await navCtrl.navigateForward('job/1/a');
  expect(log).toEqual(['hidden']);
  await navCtrl.navigateForward('schedule');
  expect(page()).toBe(schedule);
  expect(log).toEqual(['hidden', 'shown']);

  await navCtrl.navigateForward('job/1/a');
  vi.advanceTimersByTime(3 * 60 * 60 * 1000);
  await navCtrl.navigateForward('schedule');
  expect(page()).not.toBe(schedule);
  vi.useRealTimers();
});

it('makes every page anew on narrow windows', async () => {
  vi.stubGlobal('innerWidth', 710);
  const { navCtrl, page } = start();
  await navCtrl.navigateForward('schedule');
  const schedule = page();
  await navCtrl.navigateForward('messages');
  await navCtrl.navigateForward('schedule');
  expect(page()).not.toBe(schedule);
  vi.unstubAllGlobals();
});
