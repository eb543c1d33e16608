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
  TestBed.configureTestingModule({ providers: [{ provide: PageParams, useValue: new PageParams() }] });
});

const open = () => TestBed.createComponent(PageWithForm);

it('keeps what is typed for the next page of its kind, without passwords and also while it is sent', async () => {
  const page = open();
  page.componentInstance.type({ note: 'Half', password: 'secret' });
  await Promise.resolve();
  page.componentInstance.type({ note: 'Half a line' });
  page.componentInstance.form.disable();
  await Promise.resolve();
  page.destroy();
  expect(open().componentInstance.form.value).toEqual({ note: 'Half a line', password: '' });
});

it('keeps nothing that is saved, also where the page was left before the answer came', async () => {
  const page = open();
  const { params, submission } = page.componentInstance;
  page.componentInstance.type({ note: 'Sent' });
  await Promise.resolve();
  const save = submission.action(() => page.destroy());
  await save();
  await Promise.resolve();
  expect(params.get('entered')).toBeUndefined();
});
