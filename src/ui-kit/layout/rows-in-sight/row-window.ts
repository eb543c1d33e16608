import {
  afterRenderEffect,
  computed,
  DestroyRef,
  inject,
  linkedSignal,
  signal,
  type Signal,
  untracked,
} from '@angular/core';
import {
  elementScroll,
  observeElementOffset,
  observeElementRect,
  Virtualizer,
  type VirtualizerOptions,
} from '@tanstack/virtual-core';

interface ListedRow<Row> {
  row: Row;
  key: string | number;
  index: number;
}

interface DrawnRow<Row> extends ListedRow<Row> {
  /** Which of the reused elements show the row. */
  slot: number;
}

interface WindowOptions<Row> {
  rows: Signal<readonly Row[]>;
  keyOf: (row: Row, index: number) => string | number;
  /** If off, all rows are drawn. */
  enabled: Signal<boolean>;
  rowHeight: Signal<number>;
  /** How many rows are drawn beyond each side of the visible ones. */
  buffer: Signal<number>;
  scrollArea: () => HTMLElement;
  /**
   * Reads all signals, besides the rows, that change the height of rows. After a change, the rows are measured again.
   */
  heightsMayChange: () => unknown;
}

/**
 * Finds the rows of a list to draw: those in sight and a few more. The room above and below is as high as all the
 * others. Rows may have any height, and carry their index in `data-index`. To be created in a component.
 */
export class RowWindow<Row> {
  private readonly virtualizer: Virtualizer<HTMLElement, HTMLElement, string | number>;
  private readonly moved = signal(0);

  /** The list. Reading it also gives it to the virtualizer, which can then tell which of the rows are in sight. */
  private readonly rows = computed(() => {
    const rows = this.options.rows();
    this.virtualizer.setOptions(this.virtualizerOptions(rows));
    return rows;
  });

  private readonly items = computed(() => {
    this.moved();
    this.rows();
    return this.virtualizer.getVirtualItems();
  });

  readonly drawn = linkedSignal<ListedRow<Row>[], DrawnRow<Row>[]>({
    source: () => this.items().map(({ index, key }) => ({ index, key, row: this.rows()[index] as Row })),
    computation: (rows, previous) => recycle(rows, previous?.value ?? []),
  });

  readonly roomAbove = computed(() => this.items()[0]?.start ?? 0);
  readonly roomBelow = computed(() => this.virtualizer.getTotalSize() - (this.items().at(-1)?.end ?? 0));

  constructor(private readonly options: WindowOptions<Row>) {
    this.virtualizer = new Virtualizer(this.virtualizerOptions([]));
    inject(DestroyRef).onDestroy(this.virtualizer._didMount());
    afterRenderEffect(() => {
      this.options.scrollArea();
      this.rows();
      untracked(() => this.virtualizer._willUpdate());
    });
    afterRenderEffect({
      read: () => {
        this.drawn();
        this.options.heightsMayChange();
        untracked(() => this.measure());
      },
    });
  }

  /** Brings a row into sight, whether it is drawn or not. */
  scrollTo(index: number): void {
    this.virtualizer.scrollToIndex(index, { align: 'center' });
  }

  // Measures the drawn rows: the virtualizer's own observer expects an element to keep its row.
  private measure(): void {
    for (const row of this.options.scrollArea().querySelectorAll<HTMLElement>('[data-index]')) {
      const { height } = row.getBoundingClientRect();
      // Skips rows without a height: their page is kept out of sight.
      if (height) this.virtualizer.resizeItem(Number(row.dataset['index']), height);
    }
  }

  private virtualizerOptions(
    rows: readonly Row[],
  ): VirtualizerOptions<HTMLElement, HTMLElement, string | number> {
    return {
      count: rows.length,
      getItemKey: (index: number) => this.options.keyOf(rows[index] as Row, index),
      estimateSize: () => this.options.rowHeight(),
      overscan: this.options.enabled() ? this.options.buffer() : rows.length,
      getScrollElement: () => this.options.scrollArea(),
      scrollToFn: elementScroll,
      observeElementOffset,
      observeElementRect: (instance, callback) =>
        // Takes the window's height until the area has one.
        observeElementRect(instance, ({ width, height }) =>
          callback({ width, height: height || window.innerHeight }),
        ),
      initialRect: { width: 0, height: window.innerHeight },
      onChange: () => this.moved.update((count) => count + 1),
    };
  }
}

/**
 * Gives each new row the elements of a row that has left, which is much faster than making others. New rows above get
 * the elements of the lowest rows, new rows below those of the highest, so that no others move in the document.
 */
function recycle<Row>(rows: ListedRow<Row>[], before: DrawnRow<Row>[]): DrawnRow<Row>[] {
  const slots = new Map(before.map(({ key, slot }) => [key, slot]));
  const keys = new Set(rows.map(({ key }) => key));
  const free = before.filter(({ key }) => !keys.has(key)).map(({ slot }) => slot);
  let unused = Math.max(-1, ...slots.values()) + 1;
  let isAbove = free.length < before.length;
  return rows.map((row) => {
    const slot = slots.get(row.key);
    if (slot !== undefined) isAbove = false;
    // Two rows with the same key must not share elements.
    slots.delete(row.key);
    return { ...row, slot: slot ?? (isAbove ? free.pop() : free.shift()) ?? unused++ };
  });
}
