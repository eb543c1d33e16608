import { inject, Injectable } from '@angular/core';
import type { Subject } from 'rxjs';
import { ModalService } from '../modal/modal-service';
import { PageFinder } from '../navigation/page-finder';
import { UtilService } from '../util/util-service';

/** The notice about a request that took too long, as values of the success page. */
export const TIMEOUT_NOTICE = {
  icon: 'cloud-offline',
  header: 'Timeout Error',
  body: 'There was a timeout error. Most of the time this means a bad internet connection. Contact the VESK Concierge if you think it is a different issue.',
  buttonText: 'OK',
};

const OFFLINE_NOTICE = {
  icon: 'cloud-offline',
  header: 'Connect to the Internet to Continue',
  body: 'The app works offline for some things, but not everything. Connect to the internet to take the next steps.',
  buttonText: "Try Again - I'm Online",
};

/** Shows the notices about a timeout and a missing connection on the success page, as a modal. */
@Injectable({ providedIn: 'root' })
export class TimeoutErrorHandlerService {
  private readonly modals = inject(ModalService);
  private readonly pages = inject(PageFinder);
  private readonly util = inject(UtilService);

  private readonly told = new WeakSet<object>();
  private isShown = false;

  /** Shows one notice at a time, and one per `page`. `closed` removes it, usually because a later load succeeded. */
  async showTimeoutAlert(page: object, closed: AbortSignal): Promise<void> {
    const isNews = !this.told.has(page) && !this.isShown;
    this.told.add(page);
    if (!isNews) return;
    this.isShown = true;
    try {
      await this.modals.open(this.pages.loadPage('success'), {
        label: TIMEOUT_NOTICE.header,
        params: TIMEOUT_NOTICE,
        closed,
      });
    } catch {
      // Shows a toast if the notice can't be loaded over a bad connection.
      this.util.showError(TIMEOUT_NOTICE.body, 10_000);
    } finally {
      this.isShown = false;
    }
  }

  /** Shows the offline notice until `closed`, or until its button tells `actionSubject` and opens `buttonRoute`. */
  async showOfflineAlert(
    closed: AbortSignal,
    buttonRoute: string,
    actionSubject?: Subject<void>,
  ): Promise<void> {
    try {
      await this.modals.open(this.pages.loadPage('success'), {
        label: OFFLINE_NOTICE.header,
        params: { ...OFFLINE_NOTICE, buttonRoute, actionSubject },
        dismissible: false,
        closed,
      });
    } catch {
      // Shows a toast if the notice can't be loaded without a connection.
      this.util.showError(OFFLINE_NOTICE.body, 10_000);
    }
  }
}
