import { TestBed } from '@angular/core/testing';
import { SelectComponent } from './select-component';

it('reports every choice, and separately the choices that change its value', async () => {
  const fixture = TestBed.createComponent(SelectComponent);
  const items = ['US', 'CA'].map((value) => ({ value, viewValue: value }));
  fixture.componentRef.setInput('items', items);
  const choices: unknown[] = [];
  const changes: unknown[] = [];
  fixture.componentInstance.optionChange.subscribe((value) => choices.push(value));
  fixture.componentInstance.valueChange.subscribe((value) => changes.push(value));
  await fixture.whenStable();

  const box = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('.mat-mdc-select-trigger')!;
  for (const name of ['US', 'US', 'CA']) {
    box.dispatchEvent(new Event('pointerdown', { bubbles: true }));
    box.click();
    await fixture.whenStable();
    const options = [...document.querySelectorAll<HTMLElement>('mat-option')];
    options.find((option) => option.textContent.trim() === name)!.click();
    await fixture.whenStable();
  }
  expect(choices).toEqual(['US', 'US', 'CA']);
  expect(changes).toEqual(['US', 'CA']);
});
