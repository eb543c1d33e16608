import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { TimeoutError } from 'rxjs';
import { PageParams } from '~/core/navigation/page-params';
import { TimeoutablePage } from './timeoutable-page';

@Component({ template: `{{ params.get('header') }}` })
class Notice {
  protected readonly params = inject(PageParams);
}

@Component({ template: '' })
class Page extends TimeoutablePage {
  readonly fail = (error: unknown) => this.timeoutHandler(error);
  readonly finish = () => this.loaded.set(true);
}

const notices = () => [...document.querySelectorAll('[role=dialog]')].map((notice) => notice.textContent);

it('tells the first timeout in a modal, which goes when the page has loaded', async () => {
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: 'success', loadComponent: () => Notice }])],
  });
  const page = TestBed.createComponent(Page).componentInstance;
  const timeout = new TimeoutError();

  expect(page.fail('refused')).toBe('refused');
  expect(page.fail(timeout)).toBeNull();
  expect(page.fail(timeout)).toBe(timeout);
  await vi.waitUntil(() => notices().join() === 'Timeout Error');

  page.finish();
  await vi.waitUntil(() => notices().length === 0);
  expect(page.fail(new TimeoutError())).toBeInstanceOf(TimeoutError);
});
