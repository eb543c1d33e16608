import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Submission } from './submission';

function setUp() {
  const form = new FormGroup({
    name: new FormControl('', { nonNullable: true, validators: Validators.required }),
    note: new FormControl('', { nonNullable: true }),
  });
  const stored = signal<{ name: string; note: string | null }>({ name: 'Ana', note: null });
  const submission = TestBed.runInInjectionContext(() => new Submission(form, stored));
  TestBed.tick();
  const type = (name: 'name' | 'note', text: string) => {
    form.controls[name].markAsDirty();
    form.controls[name].setValue(text);
  };
  return { form, stored, submission, type };
}

it('shows what is stored, but never over what was typed', () => {
  const { form, stored, type } = setUp();
  expect(form.value).toEqual({ name: 'Ana', note: '' });
  type('note', 'Mine');
  stored.set({ name: 'Anna', note: 'Theirs' });
  TestBed.tick();
  expect(form.value).toEqual({ name: 'Anna', note: 'Mine' });
});

it('sends a valid form only, and each change until it has arrived', async () => {
  const { submission, type } = setUp();
  const send = vi.fn();
  const save = submission.action(send);

  type('name', '');
  await save();
  expect(submission.submitted()).toBe(true);

  type('name', 'Bea');
  send.mockRejectedValueOnce(new Error('Refused'));
  await save();
  expect(submission.error()).toBe('Refused');

  type('note', 'Ke');
  send.mockImplementationOnce(() => type('note', 'Keys'));
  await save();
  expect(submission.error()).toBe('');
  await save();
  expect(send.mock.calls.flat()).toEqual([{ name: 'Bea' }, { name: 'Bea', note: 'Ke' }, { note: 'Keys' }]);
});

it('takes what others have stored meanwhile before the whole form is sent', async () => {
  const { form, stored, submission, type } = setUp();
  type('note', 'Mine');
  await submission.renew({ refetch: async () => stored.set({ name: 'Anna', note: 'Theirs' }) });
  expect(form.getRawValue()).toEqual({ name: 'Anna', note: 'Mine' });
});
