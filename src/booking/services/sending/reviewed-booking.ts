import { inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { PageParams } from '~/core/navigation/page-params';
import { ScheduleService } from '~/schedule/schedule-service';
import { WayToSchedule } from '~/schedule/way-to-schedule';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { BookingDraft } from './booking-draft';
import { cardsLike, markOf } from './card-checks';
import { frequencyText, resultOf } from './draft-summary';

interface Reviewed {
  draft: BookingDraft;
  /** The marks of the cards like it that were there before. */
  known: string[];
}

/**
 * Remembers what the page has handed to a confirm page. Whoever comes back after it was booked, by the browser's back
 * or after a lost answer, is shown that booking instead of a filled form that would book it again.
 */
export class ReviewedBooking {
  private readonly params = inject(PageParams);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly panel = inject(RightSidePanelService);
  private readonly wayToSchedule = inject(WayToSchedule);

  async keep(draft: BookingDraft): Promise<void> {
    // Moving something a second time doubles nothing.
    if (draft.kind === 'booking' && draft.moves) return;
    this.params.set({ reviewed: { draft, known: await this.marksLike(draft) } satisfies Reviewed });
  }

  /** Whether it is booked; the result has then taken the page's place. */
  async showIfBooked(): Promise<boolean> {
    const reviewed = this.params.get<Reviewed>('reviewed');
    if (!reviewed) return false;
    const { draft, known } = reviewed;
    if ((await this.marksLike(draft)).every((mark) => known.includes(mark))) return false;
    await this.panel.replacePage(this.params, 'success', {
      ...resultOf(draft, frequencyText(draft, undefined)),
      buttonRoute: this.wayToSchedule.path(),
    });
    return true;
  }

  private async marksLike(draft: BookingDraft): Promise<string[]> {
    return cardsLike(draft, await this.queries.fetch(this.schedule.fullCards(draft.addressId), 0)).map(
      markOf,
    );
  }
}
