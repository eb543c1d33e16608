import { inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { BookingSubmission, type SharedSubmission } from '../../shared/sending/booking-submission';
import { frequencyText, resultOf } from './draft-summary';

/**
 * For pages whose booking is sent by a confirm page. After the booking, the browser's back button or a lost answer may
 * lead back to such a page. Then the person sees their booking, not a filled-in form that would book it again.
 *
 *     if (await this.reviewed.showIfBooked()) return;
 *     await this.confirmPages.open({ draft, ...this.reviewed.share() });
 */
export class ReviewedBooking {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly submission = new BookingSubmission();

  share(): SharedSubmission {
    return this.submission.share();
  }

  /** Whether the work is booked. Then the result has replaced the page, or the confirm page if a step is missing. */
  async showIfBooked(): Promise<boolean> {
    const { draft } = (await this.submission.findSent()) ?? {};
    if (!draft) return false;
    try {
      await this.submission.send(draft);
    } catch {
      await this.panel.replacePage(this.params, 'confirm-booking', { draft, ...this.share() });
      return true;
    }
    await this.panel.replacePage(this.params, 'success', {
      ...resultOf(draft, frequencyText(draft, undefined)),
      buttonRoute: this.wayToSchedule.path(),
    });
    return true;
  }
}
