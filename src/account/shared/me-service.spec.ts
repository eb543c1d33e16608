import { TestBed } from '@angular/core/testing';
import { provideHttp } from '~/core/http/http-providers';
import { displayLanguage } from '~/core/translation/translation-service';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { MeService } from './me-service';

describe('MeService', () => {
  let backEnd: TestBackEnd;
  let me: MeService;

  beforeAll(async () => {
    backEnd = await startBackEnd();
  });
  afterAll(() => backEnd.stop());
  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttp()] });
    me = TestBed.inject(MeService);
  });

  it('brings the language and the look of the user to this device', async () => {
    localStorage.setItem('language', 'fr');
    await me.load();
    expect(localStorage.getItem('language')).toBe('fr');

    await backEnd.send('POST', 'api/v1/customer/metadata', { key: 'language', value: 'de' });
    await backEnd.send('POST', 'api/v1/customer/metadata', { key: 'theme_mode', value: 'light' });
    await me.load();
    expect(displayLanguage()).not.toBe('de');
    await me.load(true);
    expect(displayLanguage()).toBe('de');
    expect(document.body.className).toBe('light-mode');
  });

  it('knows the account type without a request once the account was read', async () => {
    localStorage.removeItem('accountType');
    expect(await me.getAccType()).toBe('rental');
    backEnd.takeCalls();
    expect(await me.getAccType()).toBe('rental');
    expect(backEnd.takeCalls()).toEqual([]);
  });
});
