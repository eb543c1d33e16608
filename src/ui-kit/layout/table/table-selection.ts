import { computed, signal, type Signal } from '@angular/core';
import type { TableRow } from './table-cell';
import { rowKey } from './table-cell';

/** The rows that the user has ticked. They stay ticked while a filter hides them. */
export class TableSelection<Row extends TableRow> {
  private readonly ticked = signal<ReadonlyMap<string | number, Row>>(new Map());

  readonly isEmpty = computed(() => !this.ticked().size);
  readonly isAllSelected = computed(
    () => !this.isEmpty() && this.rows().length > 0 && this.rows().every((row) => this.isSelected(row)),
  );
  readonly unselected = computed(() => this.rows().filter((row) => !this.isSelected(row)));

  constructor(private readonly rows: Signal<readonly Row[]>) {}

  /** The newest records of the ticked rows. */
  selected(): Row[] {
    const current = new Map(this.rows().map((row) => [rowKey(row), row]));
    return Array.from(this.ticked(), ([key, row]) => current.get(key) ?? row);
  }

  isSelected(row: Row): boolean {
    return this.ticked().has(rowKey(row));
  }

  toggle(row: Row): void {
    this.change([row], !this.isSelected(row));
  }

  toggleAll(): void {
    // Also unticks the rows that a filter hides: nobody could untick them here.
    if (this.isAllSelected()) this.clear();
    else this.change(this.rows(), true);
  }

  clear(): void {
    this.ticked.set(new Map());
  }

  private change(rows: readonly Row[], tick: boolean): void {
    const ticked = new Map(this.ticked());
    for (const row of rows) {
      if (tick) ticked.set(rowKey(row), row);
      else ticked.delete(rowKey(row));
    }
    this.ticked.set(ticked);
  }
}
