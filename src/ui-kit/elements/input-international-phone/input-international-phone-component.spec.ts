import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { InputInternationalPhoneComponent } from './input-international-phone-component';

it('takes the country from a number that was there before the field, and leaves the number alone', async () => {
  const control = new FormControl('+442079460123');
  const fixture = TestBed.createComponent(InputInternationalPhoneComponent);
  const codes: string[] = [];
  fixture.componentInstance.countryCodeChange.subscribe((code) => codes.push(code));
  fixture.componentRef.setInput('form', control);
  const element = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  await vi.waitUntil(() => element.querySelector('button')?.title === 'United Kingdom');
  await fixture.whenStable();

  expect(element.querySelector<HTMLInputElement>('input[type=tel]')?.value).toBe('2079460123');
  expect(codes).toEqual(['+1', '+44']);
  expect([control.value, control.valid]).toEqual(['+442079460123', true]);
  control.setValue('+4420');
  expect(control.errors).toEqual({ phone: { valid: false } });
});
