import { TestBed } from '@angular/core/testing';
import { QueryClient } from '~/core/data/query-client';
import { provideHttp } from '~/core/http/http-providers';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { DEFAULT_INSTALLATION_AGES } from '../installation-year';
import { RESTOCKING_DEFAULTS } from '../restocking-defaults';
import { CatalogueService } from './catalogue-service';
import { GenomeService, wholeList } from './genome-service';
import { RoomObjectsService } from './room-objects-service';

describe('the catalogue and the items', () => {
  let backEnd: TestBackEnd;
  const categories = () => TestBed.inject(QueryClient).fetch(TestBed.inject(CatalogueService).categories());

  beforeAll(async () => {
    backEnd = await startBackEnd();
  });
  afterAll(() => backEnd.stop());
  beforeEach(() => void TestBed.configureTestingModule({ providers: [provideHttp()] }));

  it('has a category for each name of the two tables, except for five that it spells differently', async () => {
    const all = await categories();
    const missing = (table: ReadonlyMap<string, unknown>, consumable: boolean) =>
      [...table.keys()].filter(
        (name) => !all.some((item) => item.name === name && item.consumable === consumable),
      );
    expect(missing(RESTOCKING_DEFAULTS, true)).toEqual(['Detergent', 'Trash Bag', 'Coffee Filter']);
    expect(missing(DEFAULT_INSTALLATION_AGES, false)).toEqual(['Washer', 'Air Conditioning Unit']);

    const defaultsOf = (name: string) => all.find((category) => category.name === name)?.defaults;
    expect(defaultsOf('Toilet Paper')).toMatchObject({ minQuantity: '8', currentQuantity: '16' });
    expect(defaultsOf('Refrigerator')).toBeUndefined();
  });

  it('finds a name that contains signs of an address', async () => {
    const genome = TestBed.inject(GenomeService);
    const [first] = (await genome.getInventoryRoomObjects({ consumable: false, per_page: 1 })).rows;
    await TestBed.inject(RoomObjectsService).updateRoomObject(first!.id, { name: 'Salt & Ice, #2' });
    expect(await genome.getInventoryRoomObjects({ consumable: false, search: '& ice, #' })).toMatchObject({
      total: 1,
      rows: [{ id: first!.id }],
    });
  });
});

it.each([
  [500, [500]],
  [501, [500, 501]],
  [null, [500]],
])('reads a list of %s rows in pages of %j', async (total, sizes) => {
  const asked: number[] = [];
  const rows = await wholeList(500, (size) => {
    asked.push(size);
    return Promise.resolve({ rows: [size], total });
  });
  expect([asked, rows]).toEqual([sizes, sizes.slice(-1)]);
});
