import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { BookingService } from '~/booking/shared/booking-service';
import type { PageValues } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { CurrentAddressService } from '~/core/window/current-address-service';
import type { NotificationTarget } from '~/messages/shared/notification-target';
import { EmployeeStart } from '../after-login/employee-start';
import { firstTarget, type Target } from '../after-login/first-target';

const toTarget = ({ path, values }: { path: string; values?: PageValues }): Target => ({
  page: path,
  ...(values && { data: values }),
});

/** Finds the page to open after a sign-in. */
@Injectable({ providedIn: 'root' })
export class AfterLoginRedirectService {
  private readonly client = inject(ClientService);
  private readonly viewer = inject(Viewer);
  private readonly employeeStart = inject(EmployeeStart);
  private readonly bookings = inject(BookingService);
  private readonly currentAddress = inject(CurrentAddressService);

  /** The page of the last pressed push notification. `getTarget` returns it once, before all rules. */
  redirectTo: NotificationTarget | null = null;

  async getTarget(bookingId: number | string | null = null): Promise<Target | NotificationTarget> {
    const pending = this.redirectTo;
    this.redirectTo = null;
    if (pending) return pending;
    return firstTarget({
      type: this.viewer.accountType() ?? (await this.client.getMe()).customer_account.account_type,
      isMember: this.viewer.isMember(),
      employeeTarget: () => this.employeeStart.firstPage().then((page) => page && toTarget(page)),
      propertyIds: async () => (await this.client.getAddresses()).map(({ id }) => id),
      bookingTarget: bookingId ? () => this.bookings.getBookingPath(bookingId).then(toTarget) : null,
      makeCurrent: (id) => (this.currentAddress.addressId = id),
    });
  }
}
