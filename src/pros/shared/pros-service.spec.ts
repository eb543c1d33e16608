import { TestBed } from '@angular/core/testing';
import { provideHttp } from '~/core/http/http-providers';
import { HttpClientService } from '~/core/http/http-client-service';
import { UtilService } from '~/core/util/util-service';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { allowsFindNewPros } from './priority-list';
import { ProsService } from './pros-service';

const CLEANING = 1;
const WINDOWS = 15;

describe('ProsService', () => {
  let backEnd: TestBackEnd;
  let pros: ProsService;
  let property: number;
  const findsNewPros = async (category: number) => allowsFindNewPros(await pros.getPros(category, property));

  beforeEach(async () => {
    backEnd = await startBackEnd();
    TestBed.configureTestingModule({ providers: [provideHttp()] });
    pros = TestBed.inject(ProsService);
    const rosa = (await pros.getAllPros()).find(({ first_name }) => first_name === 'Rosa');
    property = rosa!.address_homekeeper_priorities[0]!.address_id;
  });
  afterEach(() => backEnd.stop());

  it('turns finding new pros off and on for one list only', async () => {
    await pros.moveProToCollection(property, WINDOWS, false);
    expect([await findsNewPros(WINDOWS), await findsNewPros(CLEANING)]).toEqual([false, true]);
    await pros.moveProToCollection(property, WINDOWS, true);
    expect(await findsNewPros(WINDOWS)).toBe(true);
  });

  it('turns it off for a list without its Find New Pro slot, too', async () => {
    const list = { favorited: [], approved: [], blocked: [] };
    vi.spyOn(TestBed.inject(HttpClientService), 'get').mockResolvedValueOnce(list);
    await pros.moveProToCollection(property, WINDOWS, false);
    expect(await findsNewPros(WINDOWS)).toBe(false);
  });

  it('says that a slot could not be moved, and goes on', async () => {
    const showError = vi.spyOn(TestBed.inject(UtilService), 'showError').mockReturnValue();
    vi.spyOn(TestBed.inject(HttpClientService), 'put').mockRejectedValueOnce(new Error('Not now.'));
    await pros.moveProToCollection(property, WINDOWS, false);
    expect(showError).toHaveBeenCalledWith('Not now.', 10_000);
  });

  it("gives a property's pros with their places there, and leaves the list of all as it is", async () => {
    const all = structuredClone(await pros.getAllPros());
    const places = (await pros.getAllProsByAddress(property)).flatMap(
      (pro) => pro.address_homekeeper_priorities,
    );
    expect(new Set(places.map(({ address_id }) => address_id))).toEqual(new Set([property]));
    expect(await pros.getAllPros()).toEqual(all);
  });
});
