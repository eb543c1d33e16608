import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { InputComponent } from '../input/input-component';

@Component({
  imports: [InputComponent, ReactiveFormsModule],
  template: `
    <vesk-input [form]="control()" />
    <vesk-input [formControl]="control()" />
    @if (control().invalid) {
      <p>Nothing entered</p>
    }
  `,
})
class Page {
  readonly control = signal(new FormControl('', Validators.required));
}

it.each([
  ['the form input', 0],
  ['the form directive', 1],
])('a field bound by %s keeps step with its control, and leaves a former one alone', async (_, index) => {
  const fixture = TestBed.createComponent(Page);
  const page = fixture.componentInstance;
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const box = element.querySelectorAll('input')[index]!;
  const type = (text: string) => {
    box.value = text;
    box.dispatchEvent(new Event('input'));
  };

  const first = page.control();
  first.setValue('Ana');
  await fixture.whenStable();
  expect(box.value).toBe('Ana');
  expect(element.textContent).not.toContain('Nothing entered');

  type('Lee');
  expect(first.value).toBe('Lee');
  expect(first.dirty).toBe(true);

  page.control.set(new FormControl('Mia'));
  await fixture.whenStable();
  type('Joe');
  expect([first.value, page.control().value]).toEqual(['Lee', 'Joe']);
});
