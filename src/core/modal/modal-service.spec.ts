import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PageParams } from '../navigation/page-params';
import { UtilService } from '../util/util-service';
import { ModalRef } from './modal-ref';
import { ModalService } from './modal-service';

@Component({ template: `<button (click)="modal.close(name + '!')">{{ name }}</button>` })
class Question {
  protected readonly modal = inject(ModalRef);
  protected readonly name = inject(PageParams).get<string>('name');
}

const find = <T extends HTMLElement>(selector: string, text: string) =>
  vi.waitUntil(
    () => [...document.querySelectorAll<T>(selector)].find((element) => element.textContent.trim() === text),
    // The first modal brings the dialog code.
  );
const openCount = () => document.querySelectorAll('[role$=dialog]').length;

it('hands each modal its own values and resolves with its result', async () => {
  const modals = TestBed.inject(ModalService);
  const first = modals.open(Question, { label: 'One', params: { name: 'Ann' } });
  await find('button', 'Ann');
  const second = modals.open(Promise.resolve(Question), { label: 'Two', params: { name: 'Bob' } });
  (await find('button', 'Bob')).click();
  await expect(second).resolves.toBe('Bob!');
  (await find('button', 'Ann')).click();
  await expect(first).resolves.toBe('Ann!');
  expect(openCount()).toBe(0);
});

it('closes the newest modal by a step back and leaves the page where it is', async () => {
  history.pushState(null, '', '/page');
  const heard = vi.fn();
  window.addEventListener('popstate', heard);
  const modals = TestBed.inject(ModalService);
  const lower = modals.open(Question, { label: 'Lower', params: { name: 'Lower' }, dismissible: false });
  await find('button', 'Lower');
  const upper = modals.open(Question, { label: 'Upper', params: { name: 'Upper' } });
  await find('button', 'Upper');

  history.back();
  await expect(upper).resolves.toBeUndefined();
  await vi.waitUntil(() => location.pathname === '/page');
  await new Promise((done) => setTimeout(done, 20));
  expect(heard).not.toHaveBeenCalled();

  history.back();
  await vi.waitUntil(() => heard.mock.calls.length === 1);
  expect(openCount()).toBe(1);
  (await find('button', 'Lower')).click();
  await lower;
  window.removeEventListener('popstate', heard);
});

it('answers an alert with the role of the pressed button', async () => {
  const util = TestBed.inject(UtilService);
  for (const [button, answer] of [
    ['Stay', 'cancel'],
    ['Logout', 'logout'],
  ] as const) {
    const role = util.showAlert('Storage Full', 'Free some space.', false, [
      { text: 'Stay', role: 'cancel' },
      { text: 'Logout', role: 'logout' },
    ]);
    (await find('button', button)).click();
    await expect(role).resolves.toBe(answer);
  }
});
