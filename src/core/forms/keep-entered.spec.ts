import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { PageParams } from '../navigation/page-params';
import { keepEntered } from './keep-entered';
import { Submission } from './submission';

@Component({ template: '' })
class PageWithForm {
  readonly params = inject(PageParams);
  readonly form = new FormGroup({ note: new FormControl(''), password: new FormControl('') });
  readonly submission = new Submission(this.form);

  constructor() {
    keepEntered(this.form);
  }

  type(values: Partial<typeof this.form.value>): void {
    this.submission.restore(values);
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [{ provide: PageParams, useValue: new PageParams() }] });
});
afterEach(() => vi.useRealTimers());

const open = () => TestBed.createComponent(PageWithForm);

it('keeps what is typed for the next page of its kind, in a few writes and without passwords', () => {
  const page = open();
  const write = vi.spyOn(page.componentInstance.params, 'set');
  for (const note of ['H', 'Ha', 'Hal', 'Half']) page.componentInstance.type({ note, password: 'secret' });
  vi.runAllTimers();
  expect(write).toHaveBeenCalledTimes(1);
  page.componentInstance.type({ note: 'Half a line' });
  page.componentInstance.form.disable();
  // A reload waits for no timer.
  window.dispatchEvent(new Event('beforeunload'));
  page.destroy();
  expect(open().componentInstance.form.value).toEqual({ note: 'Half a line', password: '' });
});

it('keeps nothing that is saved, also where the page was left before the answer came', async () => {
  const page = open();
  const { params, submission } = page.componentInstance;
  page.componentInstance.type({ note: 'Sent' });
  vi.runAllTimers();
  const save = submission.action(() => page.destroy());
  await save();
  vi.runAllTimers();
  expect(params.get('entered')).toBeUndefined();
});
