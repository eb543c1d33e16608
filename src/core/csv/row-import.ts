import { DestroyRef, computed, inject, signal } from '@angular/core';
import { ApiError, errorMessage, isRefusal } from '../http/api-error';
import type { PickedFile } from '../media/picked-file';
import { translate } from '../translation/translation-service';
import { type CsvRow, readCsv } from './read-csv';
import { RowProblem } from './row-problem';

export interface ImportTexts {
  /** Shown while the rows are checked or created. */
  running: string;
  /** Like `skipped`, returns a text with the placeholder `{count}`. */
  ready: (count: number) => string;
  skipped: (count: number) => string;
  nothingReady: string;
  /** The title above the rows that will be created. */
  toAdd: string;
  /** For rows that the account has already; `repeated` is for rows that repeat an earlier row. */
  present: RowProblem;
  repeated: RowProblem;
}

/** What the rows of a file are, and how records are made of them. */
export interface ImportKind<Item> {
  /** The titles of the columns, in their order. People tell the rows apart by the first column. */
  columns: readonly string[];
  /** Rows that show how to fill in a file. */
  example: string[][];
  texts: ImportTexts;
  /** What will be created, line by line, for the person to check. */
  describe: (item: Item) => { label: string; value: string }[];
  /** Makes the item that will be created. Throws a `RowProblem` if the cells are not enough for that. */
  read: (cells: string[]) => Item;
  /** Looks up what the cells lack. A `RowProblem` leaves the row out; after other failures, call `check` again. */
  complete?: (item: Item) => Promise<Item>;
  /** Reads the account's records. The result tells whether an item is among them. */
  findPresent: () => Promise<(item: Item) => boolean>;
  /** Whether a row only repeats an earlier row of the file. */
  repeats: (item: Item, earlier: Item) => boolean;
  create: (item: Item) => Promise<unknown>;
  /** Brings the lists up to date, once after many creations. */
  refresh?: () => void;
}

export interface ReadyRow<Item> extends CsvRow {
  item: Item;
}

interface LeftOutRow extends CsvRow {
  problem: RowProblem;
}

/** More rows would freeze the page. */
const MOST_ROWS = 2000;
/** Quick enough, but not too many questions at once for an outside service. */
const CHECKED_AT_ONCE = 4;

/**
 * Creates records from the rows of a CSV file: `read` takes the file and checks its rows, `add` creates the `ready`
 * rows one by one. If the connection breaks, `error` says so, and `check` or `add` go on with the remaining rows.
 * `<vesk-row-import>` shows all of it:
 *
 *     protected readonly rows = new RowImport(inject(PropertyRows));
 *
 *     <vesk-row-import addText="Add Properties" [rows]="rows" (finished)="leave()" />
 *
 * Create a `RowImport` where `inject()` works. When the page ends, the import stops after the current row. If the same
 * file is chosen again, it goes on from there.
 */
export class RowImport<Item> {
  private readonly destroyRef = inject(DestroyRef);

  private readonly unchecked = signal<readonly CsvRow[]>([]);
  private readonly checked = signal<readonly ReadyRow<Item>[]>([]);
  private readonly leftOut = signal<readonly LeftOutRow[]>([]);
  private readonly added = signal(0);
  private readonly total = signal(0);
  /** Whether the last creation got no answer, so that the record may exist. */
  private isUnsure = false;

  readonly running = signal<'check' | 'add' | null>(null);
  /** Why the file was not read, or the rest of the rows not checked or created. */
  readonly error = signal('');
  readonly done = computed(
    () => this.total() - (this.running() === 'check' ? this.unchecked() : this.checked()).length,
  );
  readonly count = this.total.asReadonly();

  /** What `add` creates, in the order of the file. */
  readonly ready = this.checked.asReadonly();
  readonly addedCount = this.added.asReadonly();
  readonly uncheckedCount = computed(() => this.unchecked().length);
  readonly leftOutCount = computed(() => this.leftOut().length);
  /** The rows that are left out, grouped by problem. */
  readonly problems = computed(() => {
    const rows = this.leftOut().toSorted((a, b) => a.number - b.number);
    const problems = new Map(rows.map(({ problem }) => [problem.message, problem]));
    return [...problems].map(([message, { title }]) => ({
      title,
      message,
      rows: rows.filter(({ problem }) => problem.message === message),
    }));
  });

  constructor(readonly kind: ImportKind<Item>) {}

  async read(file: PickedFile): Promise<void> {
    for (const list of [this.unchecked, this.checked, this.leftOut]) list.set([]);
    this.added.set(0);
    await this.run('check', async () => {
      const rows = await readCsv(file, this.kind.columns);
      if (rows.length > MOST_ROWS) {
        const values = { count: rows.length, most: MOST_ROWS };
        throw new Error(
          translate('This file has {count} rows. Please import no more than {most} at a time.', values),
        );
      }
      this.unchecked.set(rows);
    });
    if (this.unchecked().length) await this.check();
  }

  /** Checks the rows that are not checked yet. */
  async check(): Promise<void> {
    await this.run('check', async () => {
      this.total.set(this.unchecked().length);
      const isPresent = await this.kind.findPresent();
      const rows = this.unchecked().values();
      const checkNext = async () => {
        for (const row of rows) if (!this.destroyRef.destroyed) await this.checkRow(row, isPresent);
      };
      await Promise.all(Array.from({ length: CHECKED_AT_ONCE }, checkNext));
      this.leaveOutRepeated();
    });
  }

  /** Creates the ready rows. Resolves with whether all of them exist now. */
  async add(): Promise<boolean> {
    const before = this.leftOut().length;
    await this.run('add', async () => {
      this.total.set(this.checked().length);
      if (this.isUnsure) await this.takeOutArrived();
      try {
        for (const row of this.checked()) if (!this.destroyRef.destroyed) await this.create(row);
      } finally {
        this.kind.refresh?.();
      }
    });
    return this.checked().length === 0 && this.leftOut().length === before;
  }

  remove(row: ReadyRow<Item>): void {
    this.checked.update((rows) => rows.filter((other) => other !== row));
  }

  private async run(step: 'check' | 'add', work: () => Promise<void>): Promise<void> {
    if (this.running()) return;
    this.error.set('');
    this.running.set(step);
    try {
      await work();
    } catch (error) {
      this.error.set(errorMessage(error));
    } finally {
      this.running.set(null);
    }
  }

  private async checkRow(row: CsvRow, isPresent: (item: Item) => boolean): Promise<void> {
    const { kind } = this;
    try {
      const item = kind.read(row.cells);
      if (isPresent(item)) throw kind.texts.present;
      const ready = { ...row, item: (await kind.complete?.(item)) ?? item };
      this.checked.update((rows) => [...rows, ready]);
    } catch (error) {
      if (!(error instanceof RowProblem)) {
        this.error.set(errorMessage(error));
        return;
      }
      this.leaveOut(row, error);
    }
    this.unchecked.update((rows) => rows.filter((other) => other !== row));
  }

  private leaveOutRepeated(): void {
    const kept: ReadyRow<Item>[] = [];
    for (const row of this.checked().toSorted((a, b) => a.number - b.number)) {
      if (kept.some(({ item }) => this.kind.repeats(row.item, item)))
        this.leaveOut(row, this.kind.texts.repeated);
      else kept.push(row);
    }
    this.checked.set(kept);
  }

  private async create(row: ReadyRow<Item>): Promise<void> {
    try {
      await this.kind.create(row.item);
      this.added.update((count) => count + 1);
    } catch (error) {
      if (!isAboutInput(error)) {
        this.isUnsure = !isRefusal(error);
        throw error;
      }
      this.leaveOut(row, new RowProblem('Not Added', errorMessage(error)));
    }
    this.remove(row);
  }

  private async takeOutArrived(): Promise<void> {
    const isPresent = await this.kind.findPresent();
    this.isUnsure = false;
    for (const row of this.checked()) {
      if (!isPresent(row.item)) continue;
      this.remove(row);
      this.added.update((count) => count + 1);
    }
  }

  private leaveOut({ number, cells }: CsvRow, problem: RowProblem): void {
    this.leftOut.update((rows) => [...rows, { number, cells, problem }]);
  }
}

/** Whether the back end refuses this row only, and may well accept the next. */
function isAboutInput(error: unknown): boolean {
  return error instanceof ApiError && [400, 409, 422].includes(error.status);
}
