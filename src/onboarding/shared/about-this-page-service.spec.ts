import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideHttp } from '~/core/http/http-providers';
import { AccountMetadata } from '~/core/session/account-metadata';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { AboutThisPageComponent } from './about-this-page-component';
import { AboutThisPageService, INTRODUCED_PAGES_KEY } from './about-this-page-service';

@Component({
  imports: [AboutThisPageComponent],
  template: '<vesk-about-this-page page="bills"><a href="/bill/5">A bill</a></vesk-about-this-page>',
})
class BillsPage {}

describe('AboutThisPageService', () => {
  let backEnd: TestBackEnd;
  let aboutThisPage: AboutThisPageService;

  beforeEach(async () => {
    backEnd = await startBackEnd();
    TestBed.configureTestingModule({ providers: [provideHttp()] });
    aboutThisPage = TestBed.inject(AboutThisPageService);
  });
  afterEach(() => backEnd.stop());

  it('keeps a page dismissed that was dismissed on another device', async () => {
    expect(aboutThisPage.isShown('bills')).toBe(false);
    aboutThisPage.introduceAll();
    const value = 'schedule:false, bills:true';
    await backEnd.send('POST', 'api/v1/customer/metadata', { key: 'aboutThisPage.data', value });

    await aboutThisPage.dismiss('bills');
    const shown = (['schedule', 'bills', 'pros'] as const).map((page) => aboutThisPage.isShown(page));
    expect(shown).toEqual([false, false, true]);
    const kept = await TestBed.inject(AccountMetadata).getValue(INTRODUCED_PAGES_KEY);
    expect(kept?.split(',').filter((flag) => flag.endsWith('false'))).toEqual([
      'schedule:false',
      'bills:false',
    ]);
  });

  it('lets nobody use the example of a page before its card is dismissed', async () => {
    aboutThisPage.introduceAll();
    const page = TestBed.createComponent(BillsPage);
    await page.whenStable();
    const element = page.nativeElement as HTMLElement;
    const isReachable = () => !element.querySelector<HTMLElement>('.page')?.inert;
    expect(isReachable()).toBe(false);

    element.querySelector('button')?.click();
    await page.whenStable();
    expect(isReachable()).toBe(true);
    expect(element.querySelector('button')).toBeNull();
  });
});
