import { type Signal, computed, ElementRef, inject, signal } from '@angular/core';
import { WindowService } from '~/core/window/window-service';
import { RowWindow } from './row-window';

interface ListOptions<Row> {
  /** About how high a row is, in px, on wide and on narrow windows. Drawn rows are measured. */
  wide: number;
  narrow: number;
  /** The key of a row: by default its `id`, or its place if it has none. */
  keyOf?: (row: Row, index: number) => string | number;
  /** How many rows are drawn beyond each side of those in sight. For high rows, fewer will do. */
  buffer?: number;
  /** The element that scrolls, if not the page. */
  scrollArea?: () => HTMLElement | undefined;
}

/**
 * Finds the rows of a long list to draw: those in sight and a few more. Call it where `inject()` works. Within the
 * element that scrolls, only this list may have `data-index`.
 *
 *     protected readonly rows = rowsInSight(this.pros, { wide: 41, narrow: 61 });
 *
 *     <ul [style.padding-top.px]="rows.roomAbove()" [style.padding-bottom.px]="rows.roomBelow()">
 *       @for (item of rows.drawn(); track item.slot) { <li [attr.data-index]="item.index">{{ item.row.name }}</li> }
 */
export function rowsInSight<Row extends object>(
  rows: Signal<readonly Row[]>,
  { wide, narrow, keyOf, scrollArea, buffer = 10 }: ListOptions<Row>,
): RowWindow<Row> {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const window = inject(WindowService);
  const page = () => host.querySelector<HTMLElement>(PAGE) ?? host.closest<HTMLElement>(PAGE);
  return new RowWindow({
    rows,
    keyOf: keyOf ?? ((row, index) => (row as { id?: string | number }).id ?? index),
    enabled: signal(true),
    rowHeight: computed(() => (window.isDesktopRes ? wide : narrow)),
    buffer: signal(buffer),
    scrollArea: () => scrollArea?.() ?? page() ?? host,
    heightsMayChange: () => window.isDesktopRes,
  });
}

const PAGE = '.page-scroller';
