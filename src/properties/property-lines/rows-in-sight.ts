import { type Signal, computed, ElementRef, inject, signal } from '@angular/core';
import { WindowService } from '~/core/window/window-service';
import type { Address } from '~/models/address';
import { TableRowWindow } from '~/ui-kit/layout/table/table-row-window';

/**
 * The rows of a page's long list that are drawn: those in sight and a few more. To be called where the page is
 * created; the list is the only thing of the page with `data-index`.
 */
export function rowsInSight(
  rows: Signal<readonly Address[]>,
  heights: { wide: number; narrow: number },
): TableRowWindow<Address> {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const window = inject(WindowService);
  return new TableRowWindow({
    rows,
    enabled: signal(true),
    rowHeight: computed(() => (window.isDesktopRes ? heights.wide : heights.narrow)),
    buffer: signal(10),
    scrollArea: computed(() => page.querySelector<HTMLElement>('.page-scroller') ?? page),
    heightsMayChange: () => window.isDesktopRes,
  });
}
