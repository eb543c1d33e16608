import { Injectable, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { NotificationClickEvent, OneSignalPlugin } from 'onesignal-cordova-plugin';
import { MeService } from '~/account/shared/me-service';
import { AfterLoginRedirectService } from '~/auth/shared/after-login-redirect-service';
import { environment } from '~/core/environment/environment';
import { EventsService } from '~/core/events/events-service';
import { AuthState } from '~/core/session/auth-state';
import { NotificationsRedirectService } from '../notifications-redirect-service';
import { pushSdk } from '../push-sdk';
import type { NotificationTarget } from './notification-target';

const START_ATTEMPTS = 6;
const PAUSE_MS = 2000;
const PROMPTED = 'oneSignal_permission_prompted';

/** Push notifications of the phone app: this device, the person who uses it, and what a press on a notification opens. */
@Injectable({ providedIn: 'root' })
export class OneSignalNotificationService {
  private readonly me = inject(MeService);
  private readonly authState = inject(AuthState);
  private readonly events = inject(EventsService);
  private readonly redirect = inject(NotificationsRedirectService);
  private readonly afterLogin = inject(AfterLoginRedirectService);

  private noteStarted?: (sdk: OneSignalPlugin) => void;
  private readonly started = new Promise<OneSignalPlugin>((resolve) => (this.noteStarted = resolve));
  private isInitialized = false;
  private currentUserId?: number;

  async initOneSignal(): Promise<void> {
    if (!Capacitor.isNativePlatform() || this.isInitialized || !environment.one_signal_app_id) return;
    for (let attempt = 1; attempt <= START_ATTEMPTS; attempt++) {
      try {
        this.start(pushSdk());
        return await this.alreadyAuthenticatedInit();
      } catch (error) {
        console.warn(`Push notifications did not start (attempt ${attempt}):`, error);
        await new Promise((done) => setTimeout(done, PAUSE_MS));
      }
    }
  }

  /** Asks for the permission to notify, once on a device. Resolves with the permission, or false if asked before. */
  async requestPermissionIfNeeded(): Promise<boolean> {
    const notifications = pushSdk()?.Notifications;
    if (!Capacitor.isNativePlatform() || !notifications || localStorage.getItem(PROMPTED)) return false;
    try {
      if (await notifications.getPermissionAsync()) return true;
      if (!(await notifications.canRequestPermission())) return false;
      localStorage.setItem(PROMPTED, 'true');
      const isGranted = await notifications.requestPermission(true);
      await this.alreadyAuthenticatedInit();
      return isGranted;
    } catch (error) {
      console.warn('The permission for notifications could not be asked:', error);
      return false;
    }
  }

  /** Ties the device to the person who is signed in, if anybody is. */
  async alreadyAuthenticatedInit(): Promise<void> {
    if (!this.authState.signedIn()) return;
    try {
      const { current_user, customer_account } = await this.me.load();
      await this.setUpNotificationUser(current_user.id, customer_account.email);
    } catch (error) {
      console.warn('This device could not be tied to its user:', error);
    }
  }

  /** Call it right after a sign-in, but do not wait for it: it waits for the SDK. */
  async setUpNotificationUser(userId: number, email: string): Promise<void> {
    this.currentUserId = userId;
    const sdk = await this.started;
    // Somebody else may have signed in meanwhile.
    if (userId !== this.currentUserId) return;
    sdk.User.addTags({ email, external_id: String(userId), env: `fe-ca-${environment.environment}` });
    sdk.login(String(userId));
  }

  private start(sdk: OneSignalPlugin | undefined): void {
    if (!sdk) throw new Error('The SDK is not there yet.');
    sdk.initialize(environment.one_signal_app_id);
    sdk.Location.setShared(false);
    // Comes last: if a step above fails, the next attempt would add a second listener, and open each page twice.
    sdk.Notifications.addEventListener('click', (event) => void this.notificationOpened(event));
    this.events.subscribe('auth:complete', () => void this.alreadyAuthenticatedInit());
    this.isInitialized = true;
    this.noteStarted?.(sdk);
  }

  private notificationOpened({ notification }: NotificationClickEvent): Promise<void> {
    const { name = '', data = {} } = (notification.additionalData ?? {}) as Partial<NotificationTarget>;
    const { title, body } = notification;
    const target = { name, data: { ...data, notification: { title, body } } };
    this.afterLogin.redirectTo = target;
    return this.redirect.redirectToPage(target);
  }
}
