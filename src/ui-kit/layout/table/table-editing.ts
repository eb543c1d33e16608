import { signal } from '@angular/core';
import type { TableCell, TableRow } from './table-cell';
import { cellOf, rowKey } from './table-cell';

/** Lets the person change a number of the table in its cell. */
export class TableEditing {
  private readonly edited = signal<{ row: TableRow; column: string } | null>(null);

  /** `shownRow` returns the newest record: the editing goes on when the list is loaded again. */
  constructor(private readonly shownRow: () => TableRow) {}

  isEditing(column: string): boolean {
    const edited = this.edited();
    return edited?.column === column && rowKey(edited.row) === rowKey(this.shownRow());
  }

  start(column: string): void {
    this.edited.set({ row: this.shownRow(), column });
  }

  cancel(): void {
    this.edited.set(null);
  }

  /** Keeps the entered number, unless the text is empty, not a number or the same as before. */
  save(text: string): void {
    const edited = this.edited();
    if (!edited) return;
    const row = this.isEditing(edited.column) ? this.shownRow() : edited.row;
    this.edited.set(null);

    const cell = cellOf(row, edited.column) as TableCell;
    const value = Number(text);
    if (!text.trim() || Number.isNaN(value) || String(value) === String(cell.value ?? '')) return;
    cell.value = value;
    markLowStock(row);
    cell.onEdit?.(value);
  }
}

/** Shows a warning at the quantity of an inventory item while it is below the item's minimum. */
function markLowStock(row: TableRow): void {
  const current = cellOf(row, 'Current #') as TableCell | undefined;
  const minimum = cellOf(row, 'Min #') as TableCell | undefined;
  if (!current || !minimum) return;
  if (Number(current.value) < Number(minimum.value)) current.icon = 'assets/img/request-failed.svg';
  else delete current.icon;
}
