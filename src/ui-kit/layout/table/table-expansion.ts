import { Injectable, signal } from '@angular/core';

/** Which lists of a table's cells are shown whole. Rows leave the screen and come back; this stays. */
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
