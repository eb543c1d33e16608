/*
 * Checks push in the phone app: how the device is tied to its user, how the permission is asked
 * for, and which page a press on a notification opens. The push and redirect services are real,
 * while the API, the navigation and the SDK behind them are fakes. Each test gets a fresh
 * injector, but the fakes at the top of the file are shared, so some tests empty them first. Tests
 * that need the SDK go through `start()`, which moves a fake clock.
 */
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { MeService } from '~/account/shared/me-service';
import { InvoicesService } from '~/bills/shared/invoices-service';
import { BookingService } from '~/booking/shared/booking-service';
import { ConciergeApiService } from '~/concierge/shared/concierge-api-service';
import { environment } from '~/core/environment/environment';
import { EventsService } from '~/core/events/events-service';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { AuthState } from '~/core/session/auth-state';
import { UtilService } from '~/core/util/util-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { NotificationsRedirectService } from './notifications-redirect-service';
import { CommunicationService } from './shared/communication-service';
import { OneSignalNotificationService } from './shared/one-signal-notification-service';

const opened: string[] = [];
/**
 * Stands in for both navigators and the side panel, so the tests see which path was opened but not
 * by whom.
 */
const open = async (path: string) => void opened.push(path);
const showError = vi.fn();
let email = 'a@b.c';

/**
 * Fails at each call, since a conversation has to open even when marking it as read does not work.
 */
const markMessagesAsRead = vi.fn(() => Promise.reject(new Error('Offline')));
/**
 * One object serves all tests, so listeners and calls from earlier tests can still be on record.
 * The permission starts as not granted but open to a request, which the person then refuses.
 */
const sdk = {
  initialize: vi.fn(),
  login: vi.fn(),
  Location: { setShared: vi.fn() },
  User: { addTags: vi.fn() },
  Notifications: {
    addEventListener: vi.fn(),
    getPermissionAsync: vi.fn(async () => false),
    canRequestPermission: vi.fn(async () => true),
    requestPermission: vi.fn(async () => false),
  },
};

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  Object.assign(environment, { one_signal_app_id: 'app' });
  showError.mockClear();
  // Supplies the numbers in the expected paths: address 2 and job 3 give job/2/3, and `is_private`
  // leads a completed job to past-private-job/3.
  const booking = { address_id: 2, current_job: { id: 3, is_private: true } };
  TestBed.configureTestingModule({
    providers: [
      { provide: AuthState, useValue: { signedIn: () => true } },
      {
        provide: MeService,
        useValue: { load: async () => ({ current_user: { id: 7 }, customer_account: { email } }) },
      },
      { provide: BookingService, useValue: { getBookingDetail: async () => booking } },
      { provide: InvoicesService, useValue: { getInvoiceById: () => Promise.reject(new Error('Gone')) } },
      {
        provide: ConciergeApiService,
        useValue: {
          getConciergeItemById: () => ({
            key: ['concierge'],
            fetch: async () => ({ type: 'support.other' }),
          }),
        },
      },
      { provide: CommunicationService, useValue: { markMessagesAsRead } },
      { provide: CustomNavController, useValue: { navigateRoot: open, navigateForward: open } },
      { provide: RightSidePanelService, useValue: { navigateTo: open } },
      { provide: UtilService, useValue: { showError } },
    ],
  });
});
afterEach(() => {
  // Takes the SDK away again, so the next `start()` begins without one.
  vi.unstubAllGlobals();
  Object.assign(environment, { one_signal_app_id: '' });
});

/** As in the phone app, the SDK comes after a while. */
async function start(): Promise<OneSignalNotificationService> {
  const push = TestBed.inject(OneSignalNotificationService);
  // Held rather than awaited, because the SDK appears only after the clock has moved. The first
  // three seconds pass without it, and the next three let the service find it.
  const started = push.initOneSignal();
  await vi.advanceTimersByTimeAsync(3000);
  vi.stubGlobal('plugins', { OneSignal: sdk });
  await vi.advanceTimersByTimeAsync(3000);
  await started;
  return push;
}

it('ties the device to its user as soon as the SDK is there', async () => {
  await start();
  expect(sdk.initialize).toHaveBeenCalledExactlyOnceWith('app');
  expect(sdk.User.addTags).toHaveBeenCalledWith({ email: 'a@b.c', external_id: '7', env: 'fe-ca-local' });
  expect(sdk.login).toHaveBeenCalledExactlyOnceWith('7');
});

it('ties the device to a guest who comes later, and to the e-mail address with which the guest signs up', async () => {
  const signedIn = vi.spyOn(TestBed.inject(AuthState), 'signedIn').mockReturnValue(false);
  // The test before has already logged in on the shared fake, which would break the check that
  // nobody is logged in yet.
  sdk.login.mockClear();
  await start();
  expect(sdk.login).not.toHaveBeenCalled();
  signedIn.mockReturnValue(true);
  for (email of ['guest@b.c', 'new@b.c']) {
    TestBed.inject(EventsService).publish('auth:complete');
    // Moves no time, but lets the promises that the event has started settle.
    await vi.advanceTimersByTimeAsync(0);
    expect(sdk.login).toHaveBeenLastCalledWith('7');
    expect(sdk.User.addTags).toHaveBeenLastCalledWith(expect.objectContaining({ email }));
  }
});

it('asks for the permission once', async () => {
  const push = await start();
  expect(await push.requestPermissionIfNeeded()).toBe(false);
  expect(await push.requestPermissionIfNeeded()).toBe(false);
  expect(sdk.Notifications.requestPermission).toHaveBeenCalledOnce();
});

// Each row holds the data of a notification and the path it should open; undefined means that
// nothing opens.
it.each([
  [{ name: 'home_page' }, 'overview'],
  [{ name: 'address_page', data: { address_id: 5 } }, 'overview?propertyId=5'],
  [
    { name: 'customer_booking_page', data: { booking_id: 1, job_progress: 'homekeeper_cancelled' } },
    'job/2/3',
  ],
  [{ name: 'jobPage', data: { booking_id: 1, job_progress: 'completed' } }, 'past-private-job/3'],
  [
    { name: 'no_page', data: { chat_room_type: 'concierge_customer', concierge_item_id: 4 } },
    'concierge-items',
  ],
  [{ name: 'no_page', data: { chat_room_type: 'concierge_customer' } }, 'concierge'],
  [{ name: 'homekeeper_page', data: { homekeeper_id: 6 } }, 'my-pro/6'],
  [{ name: 'guest_reservation_source_page' }, 'active-integrations'],
  [{ name: 'guest_reservation_source_page', data: { guest_reservation_id: 7 } }, 'reservation'],
  [{ name: 'no_page' }, undefined],
  [undefined, undefined],
  // This bill cannot be read, so the person stays where they are.
  [{ name: 'invoice_page', data: { invoice_id: 1 } }, undefined],
])('a press on a notification with %j opens %s', async (additionalData, path) => {
  await start();
  // Every `start()` adds a listener to the shared SDK, so only the last one belongs to this test's
  // service.
  const [, press] = sdk.Notifications.addEventListener.mock.lastCall as [string, (event: object) => void];
  // Emptied after the start, so that only the press counts.
  opened.length = 0;
  press({ notification: { title: 'News', additionalData } });
  await vi.advanceTimersByTimeAsync(0);
  // Compares the whole list, so a second navigation would fail as well.
  expect(opened).toEqual(path ? [path] : []);
  expect(showError).toHaveBeenCalledTimes(additionalData?.name === 'invoice_page' ? 1 : 0);
});

// The name ends at the first colon, so the one in 9:30 does no harm. Without a colon, "New message
// from Rosa Delgado" gives only the first name.
it.each([
  ['Rosa Delgado: Is 9:30 fine?', 'Rosa Delgado'],
  ['New message from Rosa Delgado', 'Rosa'],
  ['Rosa', 'Rosa'],
  [undefined, undefined],
])(
  'the message %j opens its conversation under %j, even if it cannot be marked as read',
  async (title, pageTitle) => {
    // Spied on because `open` keeps only the path, while this test also needs the parameters. The
    // redirect service is called directly, so no SDK has to start.
    const navigateTo = vi.spyOn(TestBed.inject(RightSidePanelService), 'navigateTo');
    const data = { chat_room_key: 'room', notification: { title } };
    await TestBed.inject(NotificationsRedirectService).redirectToPage({ name: 'chat_page', data });
    expect(markMessagesAsRead).toHaveBeenLastCalledWith(['room']);
    expect(navigateTo).toHaveBeenLastCalledWith(
      'message-thread',
      expect.objectContaining({ chatRoomKey: 'room', pageTitle }),
    );
    expect(showError).not.toHaveBeenCalled();
  },
);
