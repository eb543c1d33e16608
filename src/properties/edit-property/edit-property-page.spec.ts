import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { HttpClientService } from '~/core/http/http-client-service';
import { provideHttp } from '~/core/http/http-providers';
import { PageParams } from '~/core/navigation/page-params';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { EditPropertyPage } from './edit-property-page';

let backEnd: TestBackEnd;
beforeAll(async () => (backEnd = await startBackEnd()));
afterAll(() => backEnd.stop());

it('keeps the door code that a colleague has saved while the page was open', async () => {
  const params = new PageParams();
  TestBed.configureTestingModule({
    providers: [provideHttp(), provideRouter([]), { provide: PageParams, useValue: params }],
  });
  vi.spyOn(TestBed.inject(RightSidePanelService), 'leavePage').mockResolvedValue(undefined);
  const http = TestBed.inject(HttpClientService);
  const [property] = await http.get<[{ id: number }]>('api/v1/customer/addresses');
  const path = `api/v1/customer/addresses/${property.id}`;
  params.set({ addressId: property.id });
  const page = TestBed.runInInjectionContext(() => new EditPropertyPage());
  await vi.waitUntil(() => (TestBed.tick(), page['form'].value.address_name));

  await backEnd.send('PUT', path, { home_access: 'The code is 4711' });
  page['submission'].restore({ address_name: 'Harbour House' });
  await page['save']();
  expect(await http.get(path)).toMatchObject({
    address_name: 'Harbour House',
    home_access: 'The code is 4711',
  });
});
