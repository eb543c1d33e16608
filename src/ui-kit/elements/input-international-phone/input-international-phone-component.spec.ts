import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { InputInternationalPhoneComponent } from './input-international-phone-component';

it('drops a 0 that is dialled only inside the country, even if it was typed before the rules were loaded', async () => {
  const control = new FormControl('');
  const fixture = TestBed.createComponent(InputInternationalPhoneComponent);
  fixture.componentRef.setInput('form', control);
  fixture.componentRef.setInput('defaultCountryCode', 'DE');
  const element = document.body.appendChild(fixture.nativeElement as HTMLElement);
  fixture.detectChanges();
  const box = element.querySelector<HTMLInputElement>('input[appBlockCopyPaste]')!;
  box.focus();
  box.value = '030901820';
  box.dispatchEvent(new Event('input'));
  await vi.waitFor(() => expect(control.value).toBe('+4930901820'));
  element.remove();
});

it('chooses the country when a number is typed with "+" and its dial code', async () => {
  const control = new FormControl('+15125550123');
  const fixture = TestBed.createComponent(InputInternationalPhoneComponent);
  fixture.componentRef.setInput('form', control);
  const element = fixture.nativeElement as HTMLElement;
  await vi.waitUntil(() => element.querySelector('button')?.title === 'United States');
  const box = element.querySelector<HTMLInputElement>('input[appBlockCopyPaste]')!;
  const type = (text: string, caret = text.length) => {
    box.value = text;
    box.setSelectionRange(caret, caret);
    box.dispatchEvent(new Event('input'));
    return [box.value, control.value, control.valid];
  };
  // Typed in place of the former number.
  expect(type('+')).toEqual(['+', '', true]);
  expect(type('+999 123 4567')).toEqual(['+9991234567', '+9991234567', false]);
  expect(type('+44 20 7946 0018')).toEqual(['2079460018', '+442079460018', true]);
  expect(type('')).toEqual(['', '', true]);
  expect(type('2079460018')).toEqual(['2079460018', '+442079460018', true]);
  // Typed before digits that stand there already.
  expect(type('+612345678', 1)[0]).toBe('+612345678');
  expect(type('+33612345678', 3)).toEqual(['612345678', '+33612345678', true]);
});

it('takes the country from the number that the control held before, and does not change the number', async () => {
  const control = new FormControl('+442079460123');
  const fixture = TestBed.createComponent(InputInternationalPhoneComponent);
  const codes: string[] = [];
  fixture.componentInstance.countryCodeChange.subscribe((code) => codes.push(code));
  fixture.componentRef.setInput('form', control);
  const element = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  await vi.waitUntil(() => element.querySelector('button')?.title === 'United Kingdom');
  await fixture.whenStable();

  expect(element.querySelector<HTMLInputElement>('input[appBlockCopyPaste]')?.value).toBe('2079460123');
  expect(codes).toEqual(['+1', '+44']);
  expect([control.value, control.valid]).toEqual(['+442079460123', true]);
  control.setValue('+4420');
  expect(control.errors).toEqual({ phone: { valid: false } });
});
