import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FilterChipsComponent } from './filter-chips-component';
import type { FilterGroup } from './filter-group';
import { FilterTreeComponent } from './filter-tree-component';

@Component({
  imports: [FilterChipsComponent, FilterTreeComponent],
  template: `
    <vesk-filter-tree [groups]="groups" [(selection)]="selection" />
    <vesk-filter-chips [groups]="groups" [(selection)]="selection" />
  `,
})
class Host {
  readonly groups: FilterGroup<'property' | 'pro'>[] = [
    { key: 'pro', name: 'Pro', items: [] },
    {
      key: 'property',
      name: 'Properties',
      items: Array.from({ length: 1000 }, (_, value) => ({ name: `House ${value}`, value })),
    },
  ];
  readonly selection = signal({ property: [5000], pro: [] as number[] });
}

it('draws only a few rows, ticks a value there, unticks it by its chip, and keeps an unknown value', async () => {
  const fixture = TestBed.createComponent(Host);
  const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
  const press = async (selector: string, index = 0) => {
    await vi.waitFor(() => expect(all(selector)[index]).toBeDefined());
    all(selector)[index]?.click();
    await fixture.whenStable();
  };

  await press('[aria-label="Filter"]');
  await press('[aria-label="Toggle Properties"]');
  await press('vesk-filter-rows input', 2);

  expect(all('[aria-label="Toggle Pro"]')).toEqual([]);
  expect(all('vesk-filter-rows input').length).toBeLessThan(60);
  expect(all('.chip').map((chip) => chip.textContent.trim())).toEqual(['House 2']);
  expect(fixture.componentInstance.selection().property).toEqual([5000, 2]);

  await press('[aria-label="Remove filter House 2"]');
  expect(fixture.componentInstance.selection().property).toEqual([5000]);
});
