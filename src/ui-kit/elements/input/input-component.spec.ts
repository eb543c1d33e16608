import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { InputComponent } from './input-component';

it('shows why its action failed until the action starts again', async () => {
  const action = vi.fn().mockRejectedValueOnce(new Error('No link left'));
  const fixture = TestBed.createComponent(InputComponent);
  fixture.componentRef.setInput('form', new FormControl('ana'));
  fixture.componentRef.setInput('action', action);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const button = element.querySelector('button');

  button?.click();
  await vi.waitUntil(() => element.textContent.includes('No link left'));
  button?.click();
  await vi.waitUntil(() => !element.textContent.includes('No link left'));
});

it('shows the limit once a name is as long as allowed', async () => {
  const name = new FormControl('x'.repeat(199));
  const fixture = TestBed.createComponent(InputComponent);
  fixture.componentRef.setInput('form', name);
  fixture.componentRef.setInput('isName', true);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  expect(element.querySelector('input')?.maxLength).toBe(200);
  expect(element.textContent).not.toContain('200');

  name.setValue('x'.repeat(200));
  await fixture.whenStable();
  expect(element.textContent).toContain('Please use at most 200 characters.');
});

it('is already empty for a key that is pressed right after the page has cleared the text', async () => {
  const name = new FormControl('Shed');
  const fixture = TestBed.createComponent(InputComponent);
  fixture.componentRef.setInput('form', name);
  await fixture.whenStable();
  const box = (fixture.nativeElement as HTMLElement).querySelector('input');
  expect(box?.value).toBe('Shed');

  name.setValue('');
  box?.dispatchEvent(new KeyboardEvent('keydown', { key: 'A' }));
  expect(box?.value).toBe('');
});
