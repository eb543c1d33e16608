import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { TimeoutError } from 'rxjs';
import { query } from '~/core/data/query';
import { TimeoutErrorHandlerService } from '~/core/loading/timeout-error-handler-service';
import { PageParams } from '~/core/navigation/page-params';
import { LoadErrorComponent } from './load-error-component';

@Component({ template: `{{ params.get('header') }}` })
class Notice {
  protected readonly params = inject(PageParams);
}

@Component({
  imports: [LoadErrorComponent],
  template: '<vesk-load-error [query]="job" /><vesk-load-error [query]="job" />',
})
class Page {
  readonly fetch = vi.fn<() => Promise<string>>().mockRejectedValue(new TimeoutError());
  readonly job = query(() => ({ key: ['jobs'], fetch: this.fetch }));
}

@Component({ imports: [LoadErrorComponent], template: '<form><vesk-load-error [query]="job" /></form>' })
class Form extends Page {}

const notices = () => [...document.querySelectorAll('[role=dialog]')].map((notice) => notice.textContent);

it('shows a loader, then a single notice about a timeout, and removes the notice when the data arrive', async () => {
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: 'success', loadComponent: () => Notice }])],
  });
  const fixture = TestBed.createComponent(Page);
  const { job, fetch } = fixture.componentInstance;
  fixture.detectChanges();
  expect(fixture.nativeElement.textContent).toContain('Loading...');

  await vi.waitUntil(() => notices().length);
  await job.refetch();
  await fixture.whenStable();
  expect(notices()).toEqual(['Timeout Error']);
  expect(fixture.nativeElement.textContent).toContain('Try Again');

  fetch.mockResolvedValue('Clean');
  await job.refetch();
  await vi.waitUntil(() => !notices().length);
  expect(fixture.nativeElement.textContent).toBe('');
});

it('does not cover a form with the notice', async () => {
  const show = vi.spyOn(TestBed.inject(TimeoutErrorHandlerService), 'showTimeoutAlert');
  const form = TestBed.createComponent(Form).nativeElement as HTMLElement;
  await vi.waitUntil(() => form.textContent.includes('Try Again'));
  expect(show).not.toHaveBeenCalled();
});
