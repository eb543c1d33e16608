import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { ClientService } from '~/account/shared/client-service';
import { HttpClientService } from '~/core/http/http-client-service';
import { provideHttp } from '~/core/http/http-providers';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { AccountMetadata } from '~/core/session/account-metadata';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { CreateAccountPage } from './create-account-page';
import type { SignUpAnswers, SignUpFlow } from './sign-up-answers';

let backEnd: TestBackEnd;
let people = 0;

beforeAll(async () => {
  backEnd = await startBackEnd();
});
afterAll(() => backEnd.stop());

async function open(flowType: SignUpFlow, answers: Partial<SignUpAnswers> = {}) {
  localStorage.clear();
  const route = {
    path: 'join/:hkId/:proName/:proTeamName',
    component: CreateAccountPage,
    data: { flowType },
  };
  TestBed.configureTestingModule({ providers: [provideHttp(), provideRouter([route])] });
  const goesTo = vi.spyOn(TestBed.inject(CustomNavController), 'navigateForward').mockResolvedValue(true);
  const harness = await RouterTestingHarness.create();
  const page = await harness.navigateByUrl('/join/12/rosa%20diaz/sparkle', CreateAccountPage);
  const person = {
    firstName: 'Ada',
    lastName: 'Moss',
    email: `ada${++people}@example.com`,
    password: 'open sesame',
  };
  page['form'].patchValue({ ...person, ...answers });
  page['selectType']();
  page['selectOwnerType']();
  return {
    goesTo,
    submit: async (): Promise<string> => {
      await page['createAccount']();
      harness.detectChanges();
      return harness.routeNativeElement?.textContent ?? '';
    },
  };
}

const account = async () => (await TestBed.inject(ClientService).getMe(true)).customer_account;

it.each<[SignUpFlow, Partial<SignUpAnswers>, string, string]>([
  ['normal', { type: 'rental', ownerType: 'own', numberOfProperties: '4' }, 'rental', 'overview'],
  ['normal', { type: 'company', ownerType: 'live_in_rental' }, 'company', 'add-first-property/normal'],
  ['rental', { ownerType: 'live_in_rental' }, 'regular', 'add-first-property/normal'],
  ['company', {}, 'company', 'add-first-property/normal'],
  ['developer', {}, 'regular', 'add-first-property/developer'],
])('in the flow %s, %j makes a %s account and leads to %s', async (flow, answers, type, next) => {
  const { submit, goesTo } = await open(flow, answers);
  await submit();
  expect(goesTo).toHaveBeenCalledExactlyOnceWith(next);
  const { id, account_type } = await account();
  expect(account_type).toBe(type);
  expect((await TestBed.inject(ClientService).getCustomerInfo(id)).developer).toBe(flow === 'developer');
});

it("tells the back end of a client's pro, and keeps the experiment that the e-mail address names", async () => {
  const { submit, goesTo } = await open('private', { type: 'regular', email: 'a+rental-v1b@example.com' });
  const post = vi.spyOn(TestBed.inject(HttpClientService), 'post');
  expect(await submit()).toContain('Rosa Diaz from Sparkle uses VESK');
  const tokens = post.mock.calls.filter(([path]) => path === 'api/v1/token').map(([, body]) => body);
  expect(tokens).toMatchObject([{ homekeeper_id: 12 }, { homekeeper_id: 12 }]);
  expect(['hkId', 'bookingExperiment'].map((key) => localStorage.getItem(key))).toEqual(['12', 'rental-v1b']);
  expect(goesTo).toHaveBeenCalledWith('add-first-property/private');
});

it('sends nothing while an answer is missing', async () => {
  const { submit } = await open('rental', { firstName: 'A  ' });
  backEnd.takeCalls();
  const shown = await submit();
  for (const text of ['your first name.', 'select an answer.', 'number of properties.'])
    expect(shown).toContain(text);
  expect(backEnd.takeCalls()).not.toContain('POST api/v1/customers');
});

it('goes on with the same account after a failure half-way', async () => {
  const { submit, goesTo } = await open('maintenance');
  vi.spyOn(TestBed.inject(ClientService), 'updateCustomer').mockRejectedValueOnce(new Error('No answer'));
  backEnd.takeCalls();
  expect(await submit()).toContain('No answer');
  await submit();
  expect(backEnd.takeCalls().filter((call) => call === 'POST api/v1/customers')).toHaveLength(1);
  expect(await TestBed.inject(AccountMetadata).getValue('external.language')).toBe('en');
  expect(goesTo).toHaveBeenCalledWith('add-first-property/maintenance');
});
