import { TestBed } from '@angular/core/testing';
import { HeaderToggleComponent } from './header-toggle-component';

it('shows the pressed option until the page changes its view by itself', async () => {
  const toggle = TestBed.createComponent(HeaderToggleComponent);
  const set = (name: string, value: unknown) => {
    toggle.componentRef.setInput(name, value);
    return toggle.whenStable();
  };
  const buttons = (toggle.nativeElement as HTMLElement).getElementsByTagName('button');
  const chosen = () =>
    [...buttons].filter(({ ariaPressed }) => ariaPressed === 'true').map((b) => b.textContent.trim());
  const options = ['Week', 'Day', 'Month'].map((view) => ({ value: view, viewValue: view }));

  await set('options', options);
  expect(chosen()).toEqual(['Week']);
  buttons[1]?.click();
  await set('options', [...options]);
  expect(chosen()).toEqual(['Day']);
  await set('defaultOption', 'Month');
  expect(chosen()).toEqual(['Month']);
});
