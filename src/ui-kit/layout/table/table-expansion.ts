import { Injectable, signal } from '@angular/core';

/** Remembers which lists in a table's cells are shown whole, also while their rows are out of sight. */
@Injectable()
export class TableExpansion {
  readonly cells = signal<ReadonlySet<string>>(new Set());

  isExpanded(row: string | number, column: string): boolean {
    return this.cells().has(`${row}_${column}`);
  }

  toggle(row: string | number, column: string): void {
    const cells = new Set(this.cells());
    if (!cells.delete(`${row}_${column}`)) cells.add(`${row}_${column}`);
    this.cells.set(cells);
  }
}
