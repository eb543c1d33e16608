import { TestBed } from '@angular/core/testing';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import { QueryClient } from '~/core/data/query-client';
import { EventsService } from '~/core/events/events-service';
import { provideHttp } from '~/core/http/http-providers';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { UtilService } from '~/core/util/util-service';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { ClientService } from './client-service';

const MINUTE = 60_000;
const ADDRESSES = 'api/v1/customer/addresses';
const NEW_PROPERTY = {
  address1: '1 Dock Road',
  city: 'San Diego',
  zip: '92101',
  add_state: 'CA',
  country_code: 'US',
};

describe('ClientService', () => {
  let backEnd: TestBackEnd;
  let client: ClientService;

  beforeAll(async () => {
    backEnd = await startBackEnd();
  });
  afterAll(() => backEnd.stop());
  beforeEach(() => {
    backEnd.takeCalls();
    vi.useFakeTimers({ toFake: ['Date'] });
    TestBed.configureTestingModule({ providers: [provideHttp()] });
    client = TestBed.inject(ClientService);
  });
  afterEach(() => vi.useRealTimers());

  it('reads the account on a full device, and offers to make room', async () => {
    const full = new DOMException('', 'QuotaExceededError');
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw full;
    });
    vi.spyOn(TestBed.inject(VeskStorage), 'save').mockRejectedValue(full);
    const alert = vi.spyOn(TestBed.inject(UtilService), 'showAlert').mockResolvedValue('logout');
    const signOut = vi.fn();
    TestBed.inject(EventsService).subscribe('logout', signOut);
    try {
      expect((await client.getMe()).customer_account.id).toBeGreaterThan(0);
      await client.getClientSettings();
    } finally {
      vi.restoreAllMocks();
    }
    expect(alert.mock.calls[0]?.[0]).toBe('Storage Full');
    expect(signOut).toHaveBeenCalled();
  });

  const later = (minutes: number) => vi.setSystemTime(Date.now() + minutes * MINUTE);

  it('joins both property lists in their present state', async () => {
    await backEnd.send('POST', ADDRESSES, NEW_PROPERTY);
    const before = await client.getAddresses();
    const [first, last] = [before[0]!, before.at(-1)!];
    await backEnd.send('PUT', `${ADDRESSES}/${first.id}`, { address_name: 'New name', home_access: 'Ring' });
    await backEnd.send('DELETE', `${ADDRESSES}/${last.id}`);
    const properties = await client.getMoreDetailAddresses();
    expect(properties[0]).toMatchObject({ address_name: 'New name', home_access: 'Ring', zip: first.zip });
    expect(properties.map(({ id }) => id)).toEqual(before.slice(0, -1).map(({ id }) => id));
  });

  it('reads a list again if it is three minutes old or has changed, or if the caller insists', async () => {
    await Promise.all([client.getAddresses(), client.getAddresses()]);
    later(2.9);
    await client.getAddresses();
    expect(backEnd.takeCalls()).toEqual([`GET ${ADDRESSES}`]);
    later(0.2);
    await client.getAddresses();
    await client.getAddresses(true);
    TestBed.inject(QueryClient).invalidate(addressQueryKeys.all);
    await client.getAddresses();
    expect(backEnd.takeCalls()).toHaveLength(3);
  });

  it('reads the detailed list anew until the properties of an integration have arrived', async () => {
    const storage = TestBed.inject(VeskStorage);
    await client.getAddresses();
    await storage.save('justAddedDirectIntegration', true);
    await storage.save('timeIntegrationAdded', new Date().toISOString());
    const callsOfRead = async () => {
      later(0.1);
      backEnd.takeCalls();
      await client.getMoreDetailAddresses();
      return backEnd.takeCalls().length;
    };
    expect([await callsOfRead(), await callsOfRead()]).toEqual([2, 2]);
    await backEnd.send('POST', ADDRESSES, NEW_PROPERTY);
    expect([await callsOfRead(), await callsOfRead()]).toEqual([2, 0]);
  });

  it('keeps the saved settings, and reads the account record anew, which repeats them', async () => {
    await client.getMe();
    await client.saveClientSettings({ profile: { first_name: 'Mia', account_type: 'company' } });
    backEnd.takeCalls();
    later(29);
    expect((await client.getClientSettings()).profile).toMatchObject({
      first_name: 'Mia',
      last_name: 'Torres',
    });
    expect((await client.getMe()).current_user.name).toBe('Mia Torres');
    expect(backEnd.takeCalls()).toEqual(['GET api/v1/customer/me']);
    const kept = ['accountType', 'isRentalClient', 'airbnb', 'company'].map((key) =>
      localStorage.getItem(key),
    );
    expect(kept).toEqual(['company', 'false', null, 'true']);
  });

  it('rejects if a read fails, and works again afterwards', async () => {
    const { fetch } = globalThis;
    vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
    await expect(client.getClientSettings()).rejects.toMatchObject({ status: 0 });
    vi.stubGlobal('fetch', fetch);
    expect((await client.getClientSettings()).profile.last_name).toBe('Torres');
  });
});
