import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideHttp } from '~/core/http/http-providers';
import { startBackEnd } from '~/test-back-end';
import { DesktopNavComponent } from './desktop-nav-component';

@Component({ template: '' })
class Page {}

it('marks a pressed menu entry before its page is shown', async () => {
  const backEnd = await startBackEnd();
  let bringPage = (_page: typeof Page) => {};
  const loadComponent = () => new Promise<typeof Page>((resolve) => (bringPage = resolve));
  TestBed.configureTestingModule({
    providers: [
      provideHttp(),
      provideRouter([
        { path: 'overview', component: Page },
        { path: 'schedule', loadComponent },
      ]),
    ],
  });
  await TestBed.inject(Router).navigateByUrl('/overview');
  const menu = TestBed.createComponent(DesktopNavComponent).nativeElement as HTMLElement;
  const entries = () => [...menu.querySelectorAll<HTMLElement>('nav a')];
  const current = () => entries().filter((entry) => entry.ariaCurrent === 'page');
  const text = (elements: HTMLElement[]) => elements.map((element) => element.textContent.trim());
  const schedule = () => entries().find((entry) => text([entry])[0] === 'Schedule');

  await vi.waitUntil(() => menu.querySelector('.agent'));
  expect(text(current())).toEqual(['Properties']);

  schedule()?.click();
  await new Promise(requestAnimationFrame);
  expect(text(current())).toEqual(['Schedule']);
  bringPage(Page);
  backEnd.stop();
});
