import { inject, Injectable } from '@angular/core';
import { ModalService } from '~/core/modal/modal-service';
import { PageFinder } from '~/core/navigation/page-finder';
import { UtilService } from '~/core/util/util-service';

/** What a screen says whose request took too long; values of the success page. */
export const TIMEOUT_NOTICE = {
  icon: 'cloud-offline',
  header: 'Timeout Error',
  body: 'There was a timeout error. Most of the time this means a bad internet connection. Contact the VESK Concierge if you think it is a different issue.',
  buttonText: 'OK',
};

/** Shows the notice about a timeout on the success page, as a modal. */
@Injectable({ providedIn: 'root' })
export class TimeoutErrorHandlerService {
  private readonly modals = inject(ModalService);
  private readonly pages = inject(PageFinder);
  private readonly util = inject(UtilService);

  /** `closed` takes the notice away, usually because a later load succeeded. */
  async showTimeoutAlert(closed: AbortSignal): Promise<void> {
    try {
      await this.modals.open(this.successPage(), {
        label: TIMEOUT_NOTICE.header,
        params: TIMEOUT_NOTICE,
        closed,
      });
    } catch {
      // The connection may be too bad to bring the page of the notice.
      this.util.showError(TIMEOUT_NOTICE.body, 10_000);
    }
  }

  private async successPage() {
    const found = this.pages.find('success');
    if (!found) throw new Error('There is no success page');
    return this.pages.load(found.route);
  }
}
