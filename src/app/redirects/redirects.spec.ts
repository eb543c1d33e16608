import { Location } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, type Routes } from '@angular/router';
import { BookingService } from '~/booking/shared/booking-service';
import { valuesOf } from '~/core/navigation/history-entry';
import { PageOutlet } from '~/core/navigation/page-outlet';
import { UtilService } from '~/core/util/util-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { BookingRedirectComponent } from './booking-redirect-component';
import { BookingRedirectGuard } from './booking-redirect-guard';
import { EmployerRedirectGuard } from './employer-redirect-guard';

@Component({ template: '' })
class Page {}

@Component({ imports: [PageOutlet], template: '<app-page-outlet />' })
class Frame {}

const DASHBOARD = 'employer-dashboard/employer-dashboard';
const PAGES = [
  'login',
  'schedule',
  'job/:addressId/:jobId',
  'past-job/:cleaningId',
  'past-private-job/:cleaningId',
];

beforeEach(() => {
  localStorage.clear();
  Object.assign(localStorage, { vesk_token: 'a', vesk_token_type: 'Bearer' });
});

async function open(address: string, more: Routes = []) {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        ...PAGES.map((path) => ({ path, component: Page })),
        {
          path: 'booking/:bookingId',
          component: BookingRedirectComponent,
          canActivate: [BookingRedirectGuard],
        },
        { path: 'overview', component: Page, canActivate: [EmployerRedirectGuard] },
        ...more,
      ]),
    ],
  });
  TestBed.createComponent(Frame).detectChanges();
  await TestBed.inject(Router).navigateByUrl(address);
}

describe('a link to a booking', () => {
  const current_job = { id: 7, address_id: 3, status: 'scheduled', is_private: false };
  const answer = (job: object) =>
    vi
      .spyOn(BookingService.prototype, 'getBookingDetail')
      .mockResolvedValue({ id: 12, address_id: 3, current_job: { ...current_job, ...job } });

  it.each([
    ['over the schedule', 1280, {}, '/schedule', 'job/3/7'],
    ['as a page on a phone', 390, {}, '/job/3/7', undefined],
    ['in the history', 1280, { status: 'completed' }, '/past-job/7', undefined],
    ['of a private pro', 1280, { status: 'incomplete', is_private: true }, '/past-private-job/7', undefined],
  ])('opens the job %s', async (_where, width, job, page, panelPage) => {
    vi.stubGlobal('innerWidth', width);
    answer(job);
    await open('/booking/12');
    const panel = TestBed.inject(RightSidePanelService);
    await vi.waitUntil(() => TestBed.inject(Router).url === page && panel.top()?.path === panelPage);
    expect(localStorage.getItem('addressId')).toBe('3');
  });

  it('asks a visitor to sign in, and hands the booking on', async () => {
    const detail = answer({});
    localStorage.clear();
    await open('/booking/12');
    expect(TestBed.inject(Router).url).toBe('/login');
    expect(valuesOf(TestBed.inject(Location).getState())).toEqual({ wantedPage: '/booking/12' });
    expect(detail).not.toHaveBeenCalled();
  });

  it('ends on the schedule when there is no such booking', async () => {
    vi.spyOn(BookingService.prototype, 'getBookingDetail').mockRejectedValue(new Error('Not found'));
    const showError = vi.spyOn(UtilService.prototype, 'showError').mockReturnValue();
    await open('/booking/12');
    await vi.waitUntil(() => TestBed.inject(Router).url === '/schedule');
    expect(showError).toHaveBeenCalledWith('Not found');
  });
});

it.each([
  ['employer', `/${DASHBOARD}`],
  ['rental', '/overview'],
])('shows an account of the type %s %s', async (accountType, page) => {
  localStorage.setItem('accountType', accountType);
  await open('/overview', [{ path: DASHBOARD, component: Page }]);
  expect(TestBed.inject(Router).url).toBe(page);
});
