import { inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { BookingSubmission, type SharedSubmission } from '../../shared/sending/booking-submission';
import { frequencyText, resultOf } from './draft-summary';

/**
 * For a page that leaves the sending to a confirm page. Whoever comes back after it was booked, by the browser's back
 * or after a lost answer, is shown that booking instead of a filled form that would book it again.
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

  /** Whether it is booked. The result has then taken the page's place, or the confirm page while a step is left. */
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
