import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';
import { nowInMs } from './clock.ts';
import { bringUpToDate } from './data-versions.ts';

/** A kind of record: its name in the store, its type, and a key that no two records of the kind share. */
export interface Kind<T extends object> {
  name: string;
  key?: (record: T) => string;
  /** Whether time alone changes these records. */
  hasTimedChange?: boolean;
}

export type KeyedKind<T extends object> = Kind<T> & Required<Pick<Kind<T>, 'key'>>;

const kindNames = new Set<string>();

export function kind<T extends object>(name: string): Kind<T>;
export function kind<T extends object>(name: string, key: (record: T) => string): KeyedKind<T>;
export function kind<T extends object>(name: string, key?: (record: T) => string): Kind<T> {
  if (kindNames.has(name)) throw new Error(`There are two kinds of record named "${name}".`);
  kindNames.add(name);
  return key ? { name, key } : { name };
}

export type Stored<T> = T & { id: number };

/** Undefined fields stay as they are. */
export type Change<T> = { [Field in keyof T]?: T[Field] | undefined };

export function merge<T extends object>(record: T, change: Change<T> | undefined): T {
  return {
    ...record,
    ...Object.fromEntries(Object.entries(change ?? {}).filter(([, value]) => value !== undefined)),
  };
}

export interface StoredFile {
  type: string;
  metadata: Record<string, string>;
  body: Uint8Array<ArrayBuffer>;
}

/** Reads an account's records, limited to what a person may see. */
export interface Reader {
  store: Store;
  account: { id: number };
  list<T extends object>(kind: Kind<T>): readonly Stored<T>[];
  /** The records of one property. */
  at<T extends { address_id?: number | null | undefined }>(
    property: number,
    kind: Kind<T>,
  ): readonly Stored<T>[];
}

/** The owner of records that belong to no account. */
export const platform = 0;

/** The fields by which records are found without reading all others. */
const indexed = [
  'address_id',
  'amount_left',
  'booking_id',
  'concierge_item_id',
  'date',
  'job_id',
  'plan_id',
] as const;
type Indexed<T> = (typeof indexed)[number] & keyof T;
const valueOf = (field: string) => `json_extract(data, '$.${field}')`;

const whole = { begin: 'BEGIN IMMEDIATE', keep: 'COMMIT', undo: 'ROLLBACK' };
const part = { begin: 'SAVEPOINT part', keep: 'RELEASE part', undo: 'ROLLBACK TO part; RELEASE part' };

/**
 * Records as JSON documents in one SQLite file, each owned by an account or the platform. Every operation is
 * synchronous and a transaction of its own, so simultaneous writes lose nothing.
 */
export class Store {
  readonly #db: DatabaseSync;
  readonly #statements = new Map<string, StatementSync>();
  #depth = 0;
  /** Runs the changes that have come due in an account. */
  #passTime: ((account: number) => void) | undefined;
  /** Until when due changes were run, for each account that this piece of code has used. */
  readonly #passed = new Map<number, number>();

  constructor(file: string) {
    this.#db = new DatabaseSync(file, { timeout: 5000 });
    this.#db.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL');
    // `due` is the time of the next change that time alone brings to a record. After a write it is the time of that
    // write, as a negative number, until the next due time is worked out.
    this.#db.exec(`
      CREATE TABLE IF NOT EXISTS records (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        kind TEXT NOT NULL,
        owner INTEGER NOT NULL,
        key TEXT,
        data TEXT NOT NULL,
        due INTEGER
      );
      CREATE TABLE IF NOT EXISTS files (
        path TEXT PRIMARY KEY,
        type TEXT NOT NULL,
        metadata TEXT NOT NULL,
        body BLOB NOT NULL
      );
    `);
    this.transaction(() => bringUpToDate(this.#db));
    this.#db.exec(`
      CREATE INDEX IF NOT EXISTS records_by_owner ON records (kind, owner);
      CREATE UNIQUE INDEX IF NOT EXISTS records_by_key ON records (kind, key) WHERE key IS NOT NULL;
      CREATE INDEX IF NOT EXISTS records_by_due ON records (owner, due) WHERE due IS NOT NULL;
    `);
    for (const field of indexed) {
      this.#db.exec(
        `CREATE INDEX IF NOT EXISTS records_by_${field} ON records (kind, owner, ${valueOf(field)})
         WHERE ${valueOf(field)} IS NOT NULL`,
      );
    }
  }

  /** From now on, changes that have come due in an account run before the account's records are used. */
  live(passTime: (account: number) => void): void {
    this.#passTime = passTime;
  }

  #use(account: number): void {
    const passTime = this.#passTime;
    if (!passTime || account === platform || (this.#passed.get(account) ?? 0) >= nowInMs()) return;
    if (!this.#passed.size) queueMicrotask(() => this.#passed.clear());
    this.#passed.set(account, nowInMs());
    this.untouched(() => passTime(account));
  }

  /** Lets code read other accounts without running what has come due there. */
  untouched<R>(look: () => R): R {
    const passTime = this.#passTime;
    this.#passTime = undefined;
    try {
      return look();
    } finally {
      this.#passTime = passTime;
    }
  }

  /** Replaces all data by those of another store. Both must be in memory. */
  copyFrom(other: Store): void {
    this.#statements.clear();
    this.#db.deserialize(other.#db.serialize());
  }

  get isOpen(): boolean {
    return this.#db.isOpen;
  }

  isEmpty(): boolean {
    return this.#row('SELECT 1 FROM records LIMIT 1') === undefined;
  }

  /** All records of an account, the oldest first. */
  list<T extends object>({ name }: Kind<T>, owner: number): Stored<T>[] {
    this.#use(owner);
    const rows = this.#rows(
      'SELECT id, data FROM records WHERE kind = ? AND owner = ? ORDER BY id',
      name,
      owner,
    );
    return rows.map(read<T>);
  }

  /** The records that link to another one, the oldest first: `store.where(bids, account, 'job_id', job.id)`. */
  where<T extends object>(
    kind: Kind<T>,
    owner: number,
    field: Indexed<T>,
    value: number | string,
  ): Stored<T>[] {
    return this.between(kind, owner, field, [value, value]);
  }

  /** The records whose field lies in the range, limits included, the oldest first. */
  between<T extends object>(
    { name }: Kind<T>,
    owner: number,
    field: Indexed<T>,
    range: [from: number | string, to: number | string],
  ): Stored<T>[] {
    this.#use(owner);
    const rows = this.#rows(
      `SELECT id, data FROM records INDEXED BY records_by_${field}
       WHERE kind = ? AND owner = ? AND ${valueOf(field)} BETWEEN ? AND ? ORDER BY id`,
      name,
      owner,
      ...range,
    );
    return rows.map(read<T>);
  }

  /** The records of all accounts. Doesn't run what has come due there. */
  everywhere<T extends object>({ name }: Kind<T>): (Stored<T> & { owner: number })[] {
    const rows = this.#rows('SELECT id, owner, data FROM records WHERE kind = ? ORDER BY id', name);
    return rows.map((row) => ({ ...read<T>(row), owner: Number(row['owner']) }));
  }

  ids({ name }: Kind<never>, owner: number): number[] {
    this.#use(owner);
    const rows = this.#rows('SELECT id FROM records WHERE kind = ? AND owner = ?', name, owner);
    return rows.map((row) => Number(row['id']));
  }

  get<T extends object>({ name }: Kind<T>, owner: number, id: number): Stored<T> | undefined {
    this.#use(owner);
    const row = this.#row(
      'SELECT id, data FROM records WHERE kind = ? AND owner = ? AND id = ?',
      name,
      owner,
      id,
    );
    return row && read<T>(row);
  }

  /** The record with this key, whoever owns it. */
  find<T extends object>({ name }: KeyedKind<T>, key: string): Stored<T> | undefined {
    const row = this.#row('SELECT id, data FROM records WHERE kind = ? AND key = ?', name, key);
    return row && read<T>(row);
  }

  create<T extends object>(kind: Kind<T>, owner: number, record: T): Stored<T> {
    this.#use(owner);
    const { lastInsertRowid } = this.#run(
      'INSERT INTO records (kind, owner, key, data, due) VALUES (?, ?, ?, ?, ?)',
      kind.name,
      owner,
      kind.key?.(record) ?? null,
      JSON.stringify(record),
      changed(kind),
    );
    return { ...record, id: Number(lastInsertRowid) };
  }

  /** Changes the given fields. A function gets the present record and returns the changed fields. */
  update<T extends object>(
    kind: Kind<T>,
    owner: number,
    id: number,
    change: Change<T> | ((record: Stored<T>) => Change<T>),
  ): Stored<T> | undefined {
    this.#use(owner);
    return this.transaction(() => {
      const record = this.get(kind, owner, id);
      if (!record) return undefined;
      const after = { ...merge<T>(record, typeof change === 'function' ? change(record) : change), id };
      this.#run(
        'UPDATE records SET key = ?, data = ?, due = ? WHERE id = ?',
        kind.key?.(after) ?? null,
        JSON.stringify({ ...after, id: undefined }),
        changed(kind),
        id,
      );
      return after;
    });
  }

  /** Removes an optional field from a record. */
  unset<T extends object>(kind: Kind<T>, owner: number, id: number, field: keyof T & string): void {
    this.#use(owner);
    this.#run(
      'UPDATE records SET data = json_remove(data, ?), due = ? WHERE kind = ? AND owner = ? AND id = ?',
      `$.${field}`,
      changed(kind),
      kind.name,
      owner,
      id,
    );
  }

  /** Changes the kind of a record. It keeps its id, because others refer to it. */
  turnInto<T extends object>(
    into: Kind<T>,
    { name }: Kind<never>,
    owner: number,
    id: number,
    record: T,
  ): void {
    this.#run(
      'UPDATE records SET kind = ?, key = ?, data = ? WHERE kind = ? AND owner = ? AND id = ?',
      into.name,
      into.key?.(record) ?? null,
      JSON.stringify(record),
      name,
      owner,
      id,
    );
  }

  /** Creates the record, or updates the one with the same key. */
  put<T extends object>(kind: KeyedKind<T>, owner: number, record: T): Stored<T> {
    return this.transaction(() => {
      const former = this.find(kind, kind.key(record));
      return (former && this.update(kind, owner, former.id, record)) ?? this.create(kind, owner, record);
    });
  }

  remove({ name }: Kind<never>, owner: number, id: number): boolean {
    this.#use(owner);
    return (
      this.#run('DELETE FROM records WHERE kind = ? AND owner = ? AND id = ?', name, owner, id).changes > 0
    );
  }

  /** The next change that has come due in an account. Records whose due time is still unknown come first. */
  nextDue(owner: number): { id: number; kind: string; due: number; changed_at: number | null } | undefined {
    const row = this.#row(
      'SELECT id, kind, due FROM records WHERE owner = ? AND due <= ? ORDER BY due, id LIMIT 1',
      owner,
      nowInMs(),
    );
    const due = Number(row?.['due']);
    return (
      row && { id: Number(row['id']), kind: String(row['kind']), due, changed_at: due < 0 ? -due : null }
    );
  }

  setDue(id: number, due: number | null): void {
    this.#run('UPDATE records SET due = ? WHERE id = ?', due, id);
  }

  /** Works out all due times at a property anew, because its time zone has changed. */
  changeClocks(owner: number, address_id: number): void {
    this.#run(
      `UPDATE records SET due = ? WHERE owner = ? AND ${valueOf('address_id')} = ? AND due IS NOT NULL`,
      -nowInMs(),
      owner,
      address_id,
    );
  }

  /** Deletes all records of an account, of every kind. */
  removeAllOf(account: number): void {
    this.#run('DELETE FROM records WHERE owner = ?', account);
  }

  /** Keeps everything that `work` writes, or nothing if it throws. Can be used within another transaction. */
  transaction<R>(work: () => R): R {
    const { begin, keep, undo } = this.#depth ? part : whole;
    this.#db.exec(begin);
    this.#depth++;
    try {
      const result = work();
      this.#db.exec(keep);
      return result;
    } catch (error) {
      this.#db.exec(undo);
      throw error;
    } finally {
      this.#depth--;
    }
  }

  saveFile(path: string, { type, metadata, body }: StoredFile): void {
    this.#run(
      'INSERT OR REPLACE INTO files (path, type, metadata, body) VALUES (?, ?, ?, ?)',
      path,
      type,
      JSON.stringify(metadata),
      body,
    );
  }

  file(path: string): StoredFile | undefined {
    const row = this.#row('SELECT type, metadata, body FROM files WHERE path = ?', path);
    return (
      row && {
        type: String(row['type']),
        metadata: JSON.parse(String(row['metadata'])) as StoredFile['metadata'],
        body: row['body'] as StoredFile['body'],
      }
    );
  }

  close(): void {
    this.#db.close();
  }

  #statement(sql: string): StatementSync {
    let statement = this.#statements.get(sql);
    if (!statement) this.#statements.set(sql, (statement = this.#db.prepare(sql)));
    return statement;
  }

  #row(sql: string, ...values: SQLInputValue[]) {
    return this.#statement(sql).get(...values);
  }

  #rows(sql: string, ...values: SQLInputValue[]) {
    return this.#statement(sql).all(...values);
  }

  #run(sql: string, ...values: SQLInputValue[]) {
    return this.#statement(sql).run(...values);
  }
}

const changed = ({ hasTimedChange }: Pick<Kind<never>, 'hasTimedChange'>): number | null =>
  hasTimedChange ? -nowInMs() : null;

function read<T>(row: Record<string, unknown>): Stored<T> {
  return { ...(JSON.parse(String(row['data'])) as T), id: Number(row['id']) };
}
