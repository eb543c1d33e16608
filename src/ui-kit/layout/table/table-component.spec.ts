import { Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { TableCell } from './table-cell';
import { TableComponent } from './table-component';
import type { TableSort } from './table-sort';
import { sortRows } from './table-sort';

interface Item {
  id: number;
  Name: TableCell;
  Rooms: { value: string }[];
  'Current #': TableCell;
  'Min #': TableCell;
}

@Component({
  imports: [TableComponent],
  template: `
    <vesk-table
      allRowIsClickable
      [dataSource]="rows()"
      [displayedColumns]="columns"
      [columnslabels]="columns"
      (cellClick)="opened.push($event.element.id + ' ' + $event.column)"
      (sortChange)="order($event)"
      (selectedRowsChange)="selected = ids($event)"
      (unselectedRowsChange)="unselected = ids($event)"
    />
  `,
})
class ListPage {
  readonly table = viewChild.required<TableComponent<Item>>(TableComponent);
  readonly columns = ['Select', 'Name', 'Rooms', 'Current #', 'Min #', 'last-column'];
  readonly rows = signal(items(500));
  readonly edited: number[] = [];
  readonly opened: string[] = [];
  readonly pressed: string[] = [];
  selected: number[] = [];
  unselected: number[] = [];

  ids = (rows: Item[]) => rows.map(({ id }) => id);
  order = (sort: TableSort) => this.rows.set(sortRows(this.rows(), sort));
}

function items(count: number): Item[] {
  return Array.from({ length: count }, (_, id) => ({
    id,
    Name: { value: `Item ${id}` },
    Rooms: ['Hall', 'Kitchen', 'Bath', 'Attic'].map((room) => ({ value: `${room} ${id}` })),
    'Current #': { value: 3, editable: true, icon: 'assets/img/request-failed.svg' },
    'Min #': { value: 5, editable: true },
  }));
}

async function open() {
  const fixture = TestBed.createComponent(ListPage);
  await fixture.whenStable();
  const page = fixture.componentInstance;
  const element = fixture.nativeElement as HTMLElement;
  const row = (index: number) => element.querySelector(`tr[data-index="${index}"]`) as HTMLElement;
  const act = async (change: () => void) => {
    change();
    await fixture.whenStable();
  };
  const press = (target: Element | null | undefined) => act(() => (target as HTMLElement).click());
  const header = (label: string) =>
    [...element.querySelectorAll('th button')].find((button) => button.textContent?.trim() === label);
  return { page, element, row, act, press, header };
}

it('draws only a part of the rows, but selects all of them', async () => {
  const { page, element, row, press } = await open();
  expect(element.querySelectorAll('tbody tr').length).toBeLessThan(60);

  const all = element.querySelector<HTMLInputElement>('thead input');
  await press(all);
  expect(page.selected).toHaveLength(500);
  expect(page.unselected).toEqual([]);

  await press(row(7).querySelector('input'));
  expect(page.unselected).toEqual([7]);
  expect(all?.indeterminate).toBe(true);
});

it('keeps a selection while the rows are filtered and loaded again', async () => {
  const { page, element, row, act, press } = await open();
  await press(row(2).querySelector('input'));
  await act(() => page.rows.set(items(500).filter(({ id }) => id > 4)));
  await press(row(0).querySelector('input'));
  expect(page.selected).toEqual([2, 5]);
  await act(() => page.rows.set(items(10)));
  expect(row(2).querySelector('input')?.checked).toBe(true);
  await act(() => page.table().clearSelection());
  expect(page.selected).toEqual([]);

  // Rows that a filter hides must not stay ticked unseen.
  const all = element.querySelector('thead input');
  await press(all);
  await act(() => page.rows.set(items(3)));
  await press(all);
  expect(page.selected).toEqual([]);
});

it('keeps an opened list with its row when the rows are sorted', async () => {
  const { row, press, header } = await open();
  await press(row(1).querySelector('.table-items .action'));
  expect(row(1).textContent).toContain('Attic 1');
  const sort = () => press(header('Name'));
  await sort();
  await sort();
  expect(row(1).textContent).toMatch(/Item 498.*\+1 more/);
  await sort();
  await sort();
  expect(row(1).textContent).toMatch(/Item 1.*Attic 1.*Show less/);
});

it('opens a row by pointer, by key and by its button, once for a double press', async () => {
  const { page, row, act, press } = await open();
  await press(row(3).children[1]);
  await press(row(3).children[1]);
  await act(() => row(0).focus());
  await act(() => row(0).dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown' })));
  await act(() => document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' })));
  await press(row(2).querySelector('[aria-label="Open"]'));
  expect(page.opened).toEqual(['3 Name', '1 Name', '2 last-column']);
});

it.each([
  { inputs: {}, asks: 1 },
  { inputs: { scrollWithPage: true }, asks: 1 },
  { inputs: { totalRows: 20 }, asks: 0 },
  { inputs: { didLoadAllRows: true }, asks: 0 },
  { inputs: { isLoading: true }, asks: 0 },
  { inputs: { infiniteScroll: false }, asks: 0 },
])('if the rows do not fill the window, asks $asks times for more with $inputs', async ({ inputs, asks }) => {
  vi.spyOn(Element.prototype, 'clientHeight', 'get').mockReturnValue(900);
  const table = TestBed.createComponent(TableComponent<Item>);
  const pageChange = vi.fn();
  table.componentInstance.pageChange.subscribe(pageChange);
  const all = { infiniteScroll: true, displayedColumns: ['Name'], dataSource: items(20), ...inputs };
  for (const [name, value] of Object.entries(all)) table.componentRef.setInput(name, value);
  await table.whenStable();
  // The page found no more rows.
  table.componentRef.setInput('dataSource', items(20));
  await table.whenStable();
  expect(pageChange).toHaveBeenCalledTimes(asks);
  vi.restoreAllMocks();
});

describe('a quantity changed in its cell', () => {
  async function edit(column: number, text: string, key: string) {
    const { page, row, act, press } = await open();
    const onEdit = vi.fn();
    for (const item of page.rows()) Object.assign(item['Current #'], { onEdit });
    Object.assign(page.rows()[0]?.['Min #'] ?? {}, { onEdit });
    await press(row(0).children[column]?.querySelector('button'));
    const editor = row(0).querySelector<HTMLInputElement>('.table-editor');
    await act(() => Object.assign(editor ?? {}, { value: text }));
    await act(() => editor?.dispatchEvent(new KeyboardEvent('keydown', { key })));
    expect(row(0).querySelector('.table-editor')).toBeNull();
    expect(page.opened).toEqual([]);
    return { edits: onEdit.mock.calls, isLow: !!row(0).children[3]?.querySelector('vesk-image') };
  }

  it.each([
    { column: 3, text: '6', key: 'Enter', edits: [[6]], isLow: false },
    { column: 4, text: '2', key: 'Enter', edits: [[2]], isLow: false },
    { column: 3, text: '0', key: 'Enter', edits: [[0]], isLow: true },
    { column: 3, text: '3.0', key: 'Enter', edits: [], isLow: true },
    { column: 3, text: '', key: 'Enter', edits: [], isLow: true },
    { column: 3, text: '9', key: 'Escape', edits: [], isLow: true },
  ])('$text and $key in column $column', async ({ column, text, key, edits, isLow }) => {
    expect(await edit(column, text, key)).toEqual({ edits, isLow });
  });
});
