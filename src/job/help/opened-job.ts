import { afterNextRender, inject } from '@angular/core';
import { type Query, query } from '~/core/data/query';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { PageParams } from '~/core/navigation/page-params';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { type CleaningCard, CleaningCardsService } from '../feedback/cleaning-cards-service';

/**
 * The job of the page's parameter `jobId`. If it is missing, the page `otherwise` opens instead. Call it where
 * `inject()` works.
 */
export function openedJob(otherwise: string): Query<CleaningCard> {
  const cleaningCards = inject(CleaningCardsService);
  const panel = inject(RightSidePanelService);
  const params = inject(PageParams);
  const jobId = Number(params.get('jobId'));
  if (!jobId) afterNextRender(() => void panel.replacePage(params, otherwise));
  return query(() => (jobId ? cleaningCards.getCleaning(jobId) : null));
}

/** The values for a sentence about a job: its day and time at the property, and its first pro, even one who left. */
export const jobWords = ({ job, lastHks }: CleaningCard, dayPattern = 'ddd MMM d') => ({
  day: formatDateTime(job.date, dayPattern),
  time: formatDateTime(`${job.date}T${job.start_time}`, 'h:mma'),
  name: lastHks[0]?.first_name ?? '',
});
