import { TestBed } from '@angular/core/testing';
import { RadioButtonComponent } from './radio-button-component';

it('keeps options behind "More" and shows them in the order of the page', async () => {
  const fixture = TestBed.createComponent(RadioButtonComponent);
  const element = fixture.nativeElement as HTMLElement;
  const options = () => [...element.querySelectorAll('label')].map((label) => label.textContent.trim());
  const items = ['a', 'b', 'c', 'd'].map((value) => ({ value, viewValue: value }));
  fixture.componentRef.setInput('items', items);
  fixture.componentRef.setInput('hideItemValues', ['b', 'd']);
  fixture.componentRef.setInput('ordenation', [0, 3]);
  await fixture.whenStable();
  expect(options()).toEqual(['a', 'c']);

  element.querySelector('button')?.click();
  await fixture.whenStable();
  expect(options()).toEqual(['a', 'd', 'b', 'c']);
  expect(element.querySelector('button')).toBeNull();
});
