import { signal } from '@angular/core';
import type { TableCell, TableRow } from './table-cell';
import { cellOf } from './table-cell';

/** A number of the table that the user changes in its cell. */
export class TableEditing {
  private readonly edited = signal<{ row: TableRow; cell: TableCell } | null>(null);

  isEditing(cell: TableCell): boolean {
    return this.edited()?.cell === cell;
  }

  start(row: TableRow, cell: TableCell): void {
    this.edited.set({ row, cell });
  }

  cancel(): void {
    this.edited.set(null);
  }

  /** Keeps what was entered, unless it is nothing, no number or what the cell had. */
  save(text: string): void {
    const edited = this.edited();
    if (!edited) return;
    this.edited.set(null);

    const { row, cell } = edited;
    const value = Number(text);
    if (!text.trim() || Number.isNaN(value) || text === String(cell.value ?? '')) return;
    cell.value = value;
    markLowStock(row);
    cell.onEdit?.(value);
  }
}

/** The quantity of an inventory item carries a warning while it is below the item's minimum. */
function markLowStock(row: TableRow): void {
  const current = cellOf(row, 'Current #') as TableCell | undefined;
  const minimum = cellOf(row, 'Min #') as TableCell | undefined;
  if (!current || !minimum) return;
  if (Number(current.value) < Number(minimum.value)) current.icon = 'assets/img/request-failed.svg';
  else delete current.icon;
}
