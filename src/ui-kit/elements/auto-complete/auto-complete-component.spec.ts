import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { AutoCompleteComponent } from './auto-complete-component';
import type { Suggestion } from './suggestion';

it('searches once the typing pauses, and drops a late answer to an earlier text', async () => {
  const answers = new Map<string, (found: Suggestion[]) => void>();
  const fixture = TestBed.createComponent(AutoCompleteComponent);
  fixture.componentRef.setInput('searchDebounceTime', 0);
  fixture.componentRef.setInput('searchFunction', (text: string) => {
    return new Promise<Suggestion[]>((resolve) => answers.set(text, resolve));
  });
  await fixture.whenStable();
  const box = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const type = (text: string) => {
    box.value = text;
    box.dispatchEvent(new Event('input'));
  };
  const answer = (text: string) => answers.get(text)?.([{ value: text, display: `${text} Street` }]);
  box.focus();

  type('P');
  type('Pa');
  type('Palm');
  await vi.waitUntil(() => answers.has('Palm'));
  type('Park');
  await vi.waitUntil(() => answers.has('Park'));
  expect([...answers.keys()]).toEqual(['Palm', 'Park']);

  answer('Park');
  answer('Palm');
  await vi.waitUntil(() => document.querySelector('mat-option'));
  expect(document.querySelector('mat-option')?.textContent).toContain('Park Street');
});

it('shows all options when the box gets the focus, and keeps the list as it is when the box loses it', async () => {
  const fixture = TestBed.createComponent(AutoCompleteComponent);
  const options = ['Central', 'Window'].map((value) => ({ value, display: value }));
  const inputs = { options, isToSearchBetweenOptions: true, showOnFocus: true, minSearchLength: 0 };
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const box = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const shown = async () => {
    await fixture.whenStable();
    return [...document.querySelectorAll('mat-option')].map((option) => option.textContent.trim());
  };

  box.focus();
  expect(await shown()).toEqual(['Central', 'Window']);
  box.value = 'Attic';
  box.dispatchEvent(new Event('input'));
  expect(await shown()).toEqual([]);
  box.blur();
  expect(await shown()).toEqual([]);
});

it('shows the limit once a name is as long as allowed', async () => {
  const fixture = TestBed.createComponent(AutoCompleteComponent);
  fixture.componentRef.setInput('form', new FormControl('x'.repeat(200)));
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).textContent).toContain('Please use at most 200 characters.');
});
