import { Component, signal } from '@angular/core';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import type { TableCell, TableItem } from '~/ui-kit/layout/table/table-cell';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import type { TableSort } from '~/ui-kit/layout/table/table-sort';
import { sortRows } from '~/ui-kit/layout/table/table-sort';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './table-examples.html' with { loader: 'text' };

const PEOPLE = [
  ['Ana Ruiz', 'ana@example.com', 'Active'],
  ['Élodie Brûlé', 'elodie@example.com', 'Inactive'],
  ['Lee Song', 'lee@example.com', 'Active'],
].map(([name, email, status]) => ({
  Name: { value: name, initials: true },
  Email: { value: email },
  Status: { value: status },
}));

interface ItemRow {
  id: number;
  Item: TableCell;
  Property: TableCell;
  Rooms: TableItem[];
  'Current #': TableCell;
  'Min #': TableCell;
  Alert: TableCell;
}

const ITEMS = ['Dish soap', 'Paper towels', 'Coffee', 'Light bulbs', 'Bath mats', 'Trash bags'];
const PROPERTIES = [
  ['Lakeside Loft', '#41825D'],
  ['Palm Court 4B', '#A24D84'],
  ['Canyon House', '#F1A76E'],
  ['Old Town Studio', '#2C64DC'],
];
const ROOMS = ['Kitchen', 'Bathroom', 'Hall', 'Laundry', 'Garage'];

function itemRow(id: number): ItemRow {
  const [property, color] = PROPERTIES[id % PROPERTIES.length] ?? [];
  const current = (id * 7) % 10;
  return {
    id,
    Item: { value: `${ITEMS[id % ITEMS.length]} ${id + 1}` },
    Property: { value: property, color },
    Rooms: ROOMS.slice(0, id % 13 === 5 ? 5 : 1).map((value) => ({ value })),
    'Current #': {
      value: current,
      editable: true,
      showIconOnRight: true,
      icon: current < 3 ? 'assets/img/request-failed.svg' : null,
    },
    'Min #': { value: 3, editable: true },
    Alert: { toggledOn: id % 2 === 0 },
  };
}

@Component({
  imports: [
    ExampleComponent,
    ExampleGroupComponent,
    RowComponent,
    SmallButtonComponent,
    TableComponent,
    TextComponent,
  ],
  templateUrl: './table-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class TableExamples {
  protected readonly columns = ['Name', 'Email', 'Status'];
  protected readonly people = signal(PEOPLE);
  protected readonly sortPeople = (sort: TableSort) => this.people.set(sortRows(PEOPLE, sort));

  private readonly allItems = Array.from({ length: 5000 }, (_, id) => itemRow(id));
  protected readonly itemColumns = [
    'Select',
    'Item',
    'Property',
    'Rooms',
    'Current #',
    'Min #',
    'Alert',
    'last-column',
  ];
  protected readonly items = signal(this.allItems);
  protected readonly selected = signal(0);
  protected readonly sortItems = (sort: TableSort) => this.items.set(sortRows(this.allItems, sort));

  protected open(row: ItemRow): void {
    console.log('Row pressed:', row.Item.value);
  }
}
