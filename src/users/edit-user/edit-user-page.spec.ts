import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { HttpClientService } from '~/core/http/http-client-service';
import { provideHttp } from '~/core/http/http-providers';
import { PageParams } from '~/core/navigation/page-params';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { EditUserPage } from './edit-user-page';

let backEnd: TestBackEnd;
beforeAll(async () => (backEnd = await startBackEnd()));
afterAll(() => backEnd.stop());

it('keeps the e-mail address that a colleague has saved while the page was open', async () => {
  const params = new PageParams();
  TestBed.configureTestingModule({
    providers: [
      provideHttp(),
      provideRouter([]),
      { provide: PageParams, useValue: params },
      { provide: ElementRef, useValue: new ElementRef(document.body) },
    ],
  });
  vi.spyOn(TestBed.inject(RightSidePanelService), 'leavePage').mockResolvedValue(undefined);
  const http = TestBed.inject(HttpClientService);
  const path = 'api/v1/customer/customer-members';
  const users = () => http.get<{ id: number; role: string }[]>(path);
  const { id } = (await users()).find(({ role }) => role === 'admin')!;
  params.set({ userId: id });
  const page = TestBed.runInInjectionContext(() => new EditUserPage());
  await vi.waitUntil(() => (TestBed.tick(), page['form'].value.email));

  await backEnd.send('PUT', `${path}/${id}`, { email: 'new@example.com' });
  page['submission'].restore({ first_name: 'Robin' });
  await page['save']();
  expect((await users()).find((user) => user.id === id)).toMatchObject({
    first_name: 'Robin',
    email: 'new@example.com',
  });
});
