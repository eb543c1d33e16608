import {
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { saveFile } from '~/core/util/save-file';
import { UtilService } from '~/core/util/util-service';
import { ImageComponent } from '../../elements/image/image-component';
import { guardPress } from '../../press-guard';
import { LoaderComponent } from '../loader/loader-component';
import { NO_DATA_TO_EXPORT } from './no-data-to-export';
import type { TableRow } from './table-cell';
import { rowKey } from './table-cell';
import type { TableColumn } from './table-columns';
import { columnWidths, tableColumns } from './table-columns';
import { tableCsv } from './table-csv';
import { TableExpansion } from './table-expansion';
import { TableRowComponent } from './table-row-component';
import { RowWindow } from '../rows-in-sight/row-window';
import { TableSelection } from './table-selection';
import type { TableSort } from './table-sort';

/** The table asks for more rows this close to their end, in px. */
const NEAR_END = 100;
/** Content below the rows stays in sight up to this height: margins, or the message of a failed load. */
const LARGEST_MARGIN = 80;

/**
 * The data table. The page turns its records into rows of cells and answers the table's events: it orders the rows
 * (`sortRows`), fetches more of them and opens what is pressed.
 */
@Component({
  selector: 'vesk-table',
  imports: [ImageComponent, LoaderComponent, TableRowComponent, TranslatePipe],
  providers: [TableExpansion],
  templateUrl: './table-component.html',
  styleUrl: './table-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TableComponent<Row extends TableRow> {
  private readonly util = inject(UtilService);
  private readonly expansion = inject(TableExpansion);

  readonly dataSource = input<readonly Row[] | null>();
  /** The keys of the columns. "Select" holds checkboxes, "last-column" the arrow of the row, and " " is left out of exports. */
  readonly displayedColumns = input<string[]>([]);
  readonly columnslabels = input<string[]>([]);

  readonly allRowIsClickable = input(false, { transform: booleanAttribute });
  readonly showArrowIcon = input(true, { transform: booleanAttribute });
  readonly hideHeaderCheckbox = input(false, { transform: booleanAttribute });
  readonly blockSorting = input(false, { transform: booleanAttribute });

  /** Asks for more rows by `pageChange` when the last ones come into sight. */
  readonly infiniteScroll = input(false, { transform: booleanAttribute });
  readonly totalRows = input<number | null>();
  /** If set, the table is as high as its rows, which are all drawn, and the page scrolls. */
  readonly scrollWithPage = input(false, { transform: booleanAttribute });
  readonly didLoadAllRows = input(false, { transform: booleanAttribute });
  readonly isLoading = input(false, { transform: booleanAttribute });

  /** If set, no column gets thinner than 100 px. */
  readonly minColumnWidth = input(false, { transform: booleanAttribute });

  /** A grid template for the columns, if their texts should not set the widths. */
  readonly columnTemplate = input<string | null>();

  /** If off, all rows are drawn, not only those in sight. */
  readonly enableVirtualScrolling = input(true, { transform: booleanAttribute });
  /** The usual height of a row in pixels. Higher ones are measured. */
  readonly virtualScrollItemHeight = input(40);
  readonly virtualScrollBuffer = input(10);

  readonly cellClick = output<{ column: string; element: Row }>();
  readonly sortChange = output<TableSort>();
  readonly selectedRowsChange = output<Row[]>();
  readonly unselectedRowsChange = output<Row[]>();
  readonly toggleChange = output<{ checked: boolean; column: string; element: Row }>();
  readonly pageChange = output<void>();

  private readonly areaElement = viewChild.required<ElementRef<HTMLElement>>('area');
  private readonly area = computed(() => this.areaElement().nativeElement);

  private readonly width = signal(0);
  /** Whether columns lie beyond the edges of a table that is wider than its window. */
  protected readonly hidden = signal(
    { start: false, end: false },
    { equal: (old, next) => old.start === next.start && old.end === next.end },
  );

  protected readonly rows = computed(() => this.dataSource() ?? []);
  protected readonly columns = computed(() => tableColumns(this.displayedColumns(), this.columnslabels()));
  // Keeps the columns' widths until the list is more than twice as long.
  private readonly measured = linkedSignal<
    { columns: TableColumn[]; rows: readonly Row[] },
    { widths: string; count: number }
  >({
    source: () => ({ columns: this.columns(), rows: this.rows() }),
    computation: ({ columns, rows }, previous) =>
      previous?.source.columns === columns && rows.length <= 2 * previous.value.count
        ? previous.value
        : { widths: columnWidths(columns, rows), count: rows.length },
  });
  protected readonly widths = computed(() => this.columnTemplate() ?? this.measured().widths);

  protected readonly rowWindow = new RowWindow<Row>({
    keyOf: rowKey,
    rows: this.rows,
    enabled: computed(() => this.enableVirtualScrolling() && !this.scrollWithPage()),
    rowHeight: this.virtualScrollItemHeight,
    buffer: this.virtualScrollBuffer,
    scrollArea: this.area,
    heightsMayChange: () => [this.expansion.cells(), this.width()],
  });
  protected readonly selection = new TableSelection<Row>(this.rows);
  protected readonly sort = signal<TableSort>({ active: '', direction: '' });

  private readonly focusedRow = signal<string | number | null>(null);
  /** The row that Tab reaches. The arrow keys go on from there. */
  protected readonly tabStop = computed(() => {
    const drawn = this.rowWindow.drawn();
    return (drawn.find(({ key }) => key === this.focusedRow()) ?? drawn[0])?.key;
  });

  protected readonly press = guardPress((column: string, element: Row) =>
    this.cellClick.emit({ column, element }),
  );

  constructor() {
    this.followSize();
    this.keepFocus();
    afterRenderEffect(() => {
      void [this.rows(), this.widths(), this.width()];
      this.noteHidden();
    });

    // Asks for more rows if the first ones don't fill a tall window, where nobody can scroll for more. If the list
    // comes back as it was, there are no more.
    let asked = '';
    afterRenderEffect(() => {
      const [first] = this.rows();
      const list = first ? `${rowKey(first)} ${this.rows().length}` : '';
      if (list === asked || this.isLoading()) return;
      asked = list;
      this.requestMore();
    });
  }

  /**
   * Writes a file with all rows, or with the given ones. It holds the shown columns, under their keys or `titles`.
   * Returns whether the file was written.
   */
  async exportCsv(rows: readonly Row[] = this.rows(), titles?: string[]): Promise<boolean> {
    if (!rows.length) {
      this.util.showError(NO_DATA_TO_EXPORT);
      return false;
    }
    try {
      await saveFile('VESK-export.csv', await tableCsv(rows, this.displayedColumns(), titles));
      return true;
    } catch (error) {
      this.util.showError(errorMessage(error));
      return false;
    }
  }

  scrollTo(offset: number): void {
    this.area().scrollTop = offset;
  }

  clearSelection(): void {
    this.selection.clear();
    this.reportSelection();
  }

  protected reportSelection(): void {
    this.selectedRowsChange.emit(this.selection.selected());
    this.unselectedRowsChange.emit(this.selection.unselected());
  }

  protected sortBy(column: string): void {
    const { active, direction } = this.sort();
    const next = { '': 'asc', asc: 'desc', desc: '' } as const;
    this.sort.set({ active: column, direction: active === column ? next[direction] : 'asc' });
    this.sortChange.emit(this.sort());
  }

  protected requestMore(): void {
    const area = this.area();
    const { clientHeight, scrollHeight, scrollTop } = this.scrollWithPage() ? scrollParent(area) : area;
    const total = this.totalRows();
    const hasAll = this.didLoadAllRows() || (!!total && this.rows().length >= total);
    if (!this.infiniteScroll() || this.isLoading() || hasAll || !clientHeight) return;
    if (scrollHeight - scrollTop - clientHeight <= NEAR_END) this.pageChange.emit();
  }

  protected noteHidden(): void {
    const { clientWidth, scrollLeft, scrollWidth } = this.area();
    // Less than a pixel may be left over where no column is hidden.
    this.hidden.set({ start: scrollLeft > 1, end: scrollWidth - scrollLeft - clientWidth > 1 });
  }

  protected isUnread(row: Row): boolean {
    return !!(row as { isUnread?: boolean }).isUnread;
  }

  protected pressKey(event: KeyboardEvent, element: Row): void {
    const row = event.currentTarget as HTMLElement;
    if (event.target !== row) return;
    const neighbours: Record<string, Element | null> = {
      ArrowDown: row.nextElementSibling,
      ArrowUp: row.previousElementSibling,
    };
    if (event.key in neighbours) {
      event.preventDefault();
      (neighbours[event.key] as HTMLElement | null)?.focus();
    } else if (event.key === 'Enter') {
      const column = this.columns().find(({ kind }) => kind === 'content');
      this.press(column?.key ?? '', element);
    }
  }

  /** Passes the focus to the next row when the row that has it disappears, as a bill does once it is paid. */
  private keepFocus(): void {
    let place = 0;
    afterRenderEffect(() => {
      const [drawn, key] = [this.rowWindow.drawn(), this.focusedRow()];
      const index = drawn.findIndex((row) => row.key === key);
      if (index >= 0) place = index;
      if (key === null || index >= 0 || document.activeElement !== document.body) return;
      if (this.rows().some((row) => rowKey(row) === key)) return;
      const rows = this.area().querySelectorAll<HTMLElement>('tbody > tr');
      rows[Math.min(place, rows.length - 1)]?.focus({ preventScroll: true });
    });
  }

  /** Lets the table reach down to the end of its page. Its rows scroll inside the table, or with the page. */
  private followSize(): void {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const area = this.area();
      const content = area.closest('vesk-wrapper') ?? area;
      const page = scrollParent(area);
      let pageHeight = page.clientHeight;
      const observer = new ResizeObserver(() => {
        this.width.set(area.clientWidth);
        const { top, bottom } = area.getBoundingClientRect();
        const above = top - page.getBoundingClientRect().top + page.scrollTop;
        const below = Math.min(content.getBoundingClientRect().bottom - bottom, LARGEST_MARGIN);
        area.style.setProperty('--room', `${Math.floor(page.clientHeight - above - below)}px`);
        // Asks for more rows if they no longer fill the window: nobody could scroll.
        if (page.clientHeight > pageHeight) this.requestMore();
        pageHeight = page.clientHeight;
      });
      for (const element of [page, content, area]) observer.observe(element);
      const followPage = () => this.scrollWithPage() && this.requestMore();
      page.addEventListener('scroll', followPage, { passive: true });
      destroyRef.onDestroy(() => {
        observer.disconnect();
        page.removeEventListener('scroll', followPage);
      });
    });
  }
}

function scrollParent(element: Element): Element {
  let parent = element.parentElement;
  while (parent && !/auto|scroll/.test(getComputedStyle(parent).overflowY)) parent = parent.parentElement;
  return parent ?? document.documentElement;
}
