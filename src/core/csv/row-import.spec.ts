import { TestBed } from '@angular/core/testing';
import { ApiError } from '../http/api-error';
import type { PickedFile } from '../media/picked-file';
import { type ImportKind, RowImport } from './row-import';
import { RowProblem } from './row-problem';

const fail = (status: number, message = '') => new ApiError(message, status, status, {});

describe('RowImport', () => {
  /** What the account has. */
  let present: string[];
  const complete = vi.fn<(name: string) => Promise<string>>();
  const create = vi.fn<(name: string) => Promise<void>>();
  const kind: ImportKind<string> = {
    columns: ['Name'],
    example: [],
    texts: {
      running: 'Importing names.',
      ready: () => '{count} names ready to be added!',
      skipped: () => 'Skipped adding {count} names',
      nothingReady: 'Nothing can be added.',
      toAdd: 'To Add:',
      present: new RowProblem('Already Added', 'These are there already:'),
      repeated: new RowProblem('Duplicate Rows', 'These repeat an earlier row:'),
    },
    describe: () => [],
    read: ([name = '']) => {
      if (name === 'bad') throw new RowProblem('Bad', 'These are bad:');
      return name;
    },
    complete,
    findPresent: async () => (name) => present.includes(name),
    repeats: (name, earlier) => name === earlier,
    create,
  };
  let rows: RowImport<string>;
  const read = (...names: string[]) =>
    rows.read({ format: 'text/csv', base64String: btoa(['Name', ...names].join('\n')) } as PickedFile);
  const ready = () => rows.ready().map(({ item }) => item);
  const leftOut = () =>
    rows.problems().map(({ title, rows }) => [title, ...rows.map(({ number }) => number)]);

  beforeEach(() => {
    present = ['old'];
    complete.mockReset().mockImplementation(async (name) => name);
    create.mockReset().mockImplementation(async (name) => void present.push(name));
    rows = TestBed.runInInjectionContext(() => new RowImport(kind));
  });

  it('tells what can be added, and why the rest cannot', async () => {
    // The first answer comes last.
    complete.mockImplementationOnce((name) => new Promise((resolve) => setTimeout(resolve, 5, name)));
    await read('a', 'b', 'old', 'a', 'bad', 'c', 'bad');
    expect(ready()).toEqual(['a', 'b', 'c']);
    expect(leftOut()).toEqual([
      ['Already Added', 4],
      ['Duplicate Rows', 5],
      ['Bad', 6, 8],
    ]);
  });

  it('refuses a file that would keep the page busy for long', async () => {
    await read(...Array.from({ length: 2001 }, (_, index) => `name ${index}`));
    expect([ready(), rows.uncheckedCount(), rows.error()]).toEqual([[], 0, expect.stringContaining('2001')]);
  });

  it('checks again what could not be looked up', async () => {
    complete.mockRejectedValueOnce(fail(0));
    await read('a', 'b');
    expect([ready(), rows.uncheckedCount(), rows.error()]).toEqual([
      ['b'],
      1,
      expect.stringMatching('No connection'),
    ]);
    await rows.check();
    expect([ready(), rows.uncheckedCount(), rows.error()]).toEqual([['a', 'b'], 0, '']);
  });

  it('goes on after a broken connection without creating anything twice', async () => {
    await read('a', 'b', 'c', 'd');
    create.mockImplementationOnce(async (name) => void present.push(name));
    // The creation arrives, and only its answer is lost.
    create.mockImplementationOnce(async (name) => {
      present.push(name);
      throw fail(0);
    });
    expect(await rows.add()).toBe(false);
    expect([ready(), rows.addedCount()]).toEqual([['b', 'c', 'd'], 1]);
    create.mockRejectedValueOnce(fail(0));
    expect(await rows.add()).toBe(false);
    expect(await rows.add()).toBe(true);
    expect(present).toEqual(['old', 'a', 'b', 'c', 'd']);
    expect(rows.addedCount()).toBe(4);
  });

  it('leaves out a row that the back end refuses, and stops when it refuses the person', async () => {
    await read('a', 'b', 'c');
    create.mockRejectedValueOnce(fail(422, 'No such street.'));
    create.mockRejectedValueOnce(fail(403, 'Ask an owner.'));
    expect(await rows.add()).toBe(false);
    expect([leftOut(), ready(), rows.error()]).toEqual([[['Not Added', 2]], ['b', 'c'], 'Ask an owner.']);
  });

  it('creates no further row once its page has ended', async () => {
    await read('a', 'b');
    create.mockImplementationOnce(async () => TestBed.resetTestingModule() as unknown as void);
    await rows.add();
    expect(create).toHaveBeenCalledTimes(1);
  });
});
