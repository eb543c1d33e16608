import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { GuestAccountService } from '~/auth/shared/guest-account-service';
import { environment } from '~/core/environment/environment';
import type { PageParams, PageValues } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { BookJobParams } from './book-job-params';

/** Opens the right booking page, wherever the booking starts. */
@Injectable({ providedIn: 'root' })
export class BookService {
  private readonly client = inject(ClientService);
  private readonly viewer = inject(Viewer);
  private readonly guests = inject(GuestAccountService);
  private readonly authModal = inject(AuthModalService);
  private readonly panel = inject(RightSidePanelService);

  /**
   * Set `inPlaceOf` on a page that only opens the next one: "back" then skips it. Set `hasSeenPlans` on pages that
   * follow the list of plans.
   */
  async goToBookJob(
    params: BookJobParams = {},
    { inPlaceOf, hasSeenPlans }: { inPlaceOf?: PageParams; hasSeenPlans?: boolean } = {},
  ): Promise<void> {
    const isAssigning = () => this.viewer.isRental() || params.selectedTab !== undefined;
    const bookingPage = () => (isAssigning() ? '/select-category' : '/book-job');
    if (this.guests.mustSignUpToBook() && !(await this.authModal.signUpToBook(bookingPage))) return;

    const open = (path: string, values: PageValues) =>
      inPlaceOf ? this.panel.replacePage(inPlaceOf, path, values) : this.panel.navigateTo(path, values);
    const values = pageValuesOf(params);
    if (isAssigning()) return open('select-category', values);
    if (!hasSeenPlans && (await this.startsAtPlans(params))) return open('plans', values);
    if (!params.pageVariant && (await this.isTester())) {
      return open('select-residential-booking-test', values);
    }
    return open('book-job', values);
  }

  /** If the property already has plans, people who book new work see these first. */
  private async startsAtPlans({ address, bookingType = 'add_job' }: BookJobParams): Promise<boolean> {
    if (!address || bookingType !== 'add_job') return false;
    const properties = await this.client.getMoreDetailAddresses();
    return Boolean(properties.find(({ id }) => id === address.id)?.plans?.length);
  }

  private async isTester(): Promise<boolean> {
    const marker = environment.tester_email_marker;
    if (!marker) return false;
    const settings = await this.client.getClientSettings().catch(() => null);
    return settings?.profile.email?.includes(marker) ?? false;
  }
}

/** Leaves only the id of the property, whose door notes must not get into the browser's history. */
function pageValuesOf({ address, bookingKey, ...others }: BookJobParams) {
  return {
    ...(bookingKey && { defaultBookingKey: bookingKey }),
    ...others,
    ...(address && { address: { id: address.id } }),
  };
}
