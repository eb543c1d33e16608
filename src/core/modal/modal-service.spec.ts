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
    // The first modal also loads the dialog's code.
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
