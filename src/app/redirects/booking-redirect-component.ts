import { Component, DestroyRef, inject } from '@angular/core';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { BookingService } from '~/booking/shared/booking-service';
import { errorMessage, isNotFound } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** Receives links to a booking, and opens the page of its job, over the schedule if there is room. */
@Component({
  selector: 'app-booking-redirect',
  imports: [ImageComponent, TextComponent],
  template: `
    <vesk-image class="no-margin" src="assets/img/logo-white.svg" label="VESK" width="48" />
    <vesk-text header="Opening your job" />
    <vesk-text helper="Please wait while we load the details..." />
    <div class="track"></div>
  `,
  styleUrl: './booking-redirect-component.scss',
  host: { role: 'status' },
})
export class BookingRedirectComponent {
  private readonly bookings = inject(BookingService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly windowService = inject(WindowService);
  private readonly util = inject(UtilService);
  private readonly authState = inject(AuthState);
  private readonly authModal = inject(AuthModalService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly bookingId = inject(PageParams).get<number | string>('bookingId') ?? '';

  constructor() {
    void this.redirect();
  }

  private async redirect(): Promise<void> {
    try {
      const { path, values } = await this.bookings.getBookingPath(this.bookingId);
      if (this.destroyRef.destroyed) return;
      if (this.windowService.isDesktopRes && path.startsWith('job/')) {
        await this.navCtrl.navigateRoot('schedule');
        await this.panel.navigateTo(path, values, { only: true });
      } else {
        await this.navCtrl.navigateRoot(path, values);
      }
    } catch (error) {
      if (this.destroyRef.destroyed) return;
      // Offers guests a sign-in, which opens this link again: the booking may belong to their full account.
      if (this.authState.isGuest() && isNotFound(error)) await this.authModal.signInHere();
      this.util.showError(errorMessage(error));
      await this.navCtrl.navigateRoot('schedule');
    }
  }
}
