import { Component, effect, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { PageParams, type PageValues } from '../navigation/page-params';
import { keepEntered } from './keep-entered';
import { Submission } from './submission';

@Component({ template: '' })
class PageWithForm {
  readonly params = inject(PageParams);
  readonly form = new FormGroup({
    note: new FormControl(''),
    day: new FormControl<Date | null>(null),
    password: new FormControl(''),
  });
  readonly submission = new Submission(this.form);

  constructor() {
    keepEntered(this.form);
  }

  type(values: Partial<typeof this.form.value>): void {
    this.submission.restore(values);
  }
}

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [{ provide: PageParams, useValue: new PageParams() }] });
});

const open = () => TestBed.createComponent(PageWithForm);

it('keeps what is typed, but no passwords, for the next page of its kind, also while the form is sent', async () => {
  const page = open();
  const { params } = page.componentInstance;
  const day = new Date(2026, 1, 28);
  page.componentInstance.type({ note: 'Half', day, password: 'secret' });
  await Promise.resolve();
  page.componentInstance.type({ note: 'Half a line' });
  page.componentInstance.form.disable();
  await Promise.resolve();
  page.destroy();
  // Copies the values as a reload of the panel does.
  params.set(JSON.parse(JSON.stringify(params.kept())) as PageValues);
  expect(open().componentInstance.form.value).toEqual({ note: 'Half a line', day, password: '' });
});

it('keeps nothing that is saved, even if the page was left before the answer came', async () => {
  const page = open();
  const { params, submission } = page.componentInstance;
  page.componentInstance.type({ note: 'Sent' });
  await Promise.resolve();
  const save = submission.action(() => page.destroy());
  await save();
  await Promise.resolve();
  expect(params.get('entered')).toBeUndefined();
});

it('does not run an effect again that locks the form', async () => {
  TestBed.inject(PageParams).set({ entered: { note: 'Half' } });
  const { form } = open().componentInstance;
  form.markAsPristine();
  const lock = vi.fn(() => form.disable());
  TestBed.runInInjectionContext(() => effect(lock));
  for (let turn = 0; turn < 3; turn++) {
    TestBed.tick();
    await Promise.resolve();
  }
  expect(lock).toHaveBeenCalledOnce();
});
