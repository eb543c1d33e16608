import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { QueryClient } from '~/core/data/query-client';
import { environment } from '~/core/environment/environment';
import { LocationDataService } from './location-data-service';

const settings = environment as { property_data_url: string; property_data_key: string };
const house = { street_address: '1 Main Street', city: 'Austin', state: 'TX', zip: '78701' };

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  Object.assign(settings, { property_data_url: 'https://facts.test/', property_data_key: 'key' });
});
afterEach(() => Object.assign(settings, { property_data_url: '', property_data_key: '' }));

it('asks the service once, with its key', async () => {
  const source = TestBed.inject(LocationDataService).propertyData(house);
  const queries = TestBed.inject(QueryClient);
  const answer = source && queries.fetch(source);
  const request = TestBed.inject(HttpTestingController).expectOne(
    'https://facts.test/property_data?street_address=1+Main+Street&city=Austin&state=TX&zip=78701',
  );
  expect(request.request.headers.get('X-Api-Key')).toBe('key');
  request.flush({ data: { bedrooms: 3 } });
  await answer;
  expect(source && (await queries.fetch(source))).toEqual({ data: { bedrooms: 3 } });
  TestBed.inject(HttpTestingController).verify();
});

it('asks nobody without a key', () => {
  settings.property_data_key = '';
  expect(TestBed.inject(LocationDataService).locationData('78701')).toBeNull();
});
