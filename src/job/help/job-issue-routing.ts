import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { JOB_ISSUE, aboutJob, kindForConcierge } from '../shared/help/job-issue-rules';

/** Opens the right page for an issue with a job. */
@Injectable({ providedIn: 'root' })
export class JobIssueRouting {
  private readonly panel = inject(RightSidePanelService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);

  /** `jobStatus` is the job's status in the job history. Rejects if the job cannot be read. */
  async open(jobId: number, jobStatus: string | undefined, isWanted: () => boolean): Promise<void> {
    const job = await this.queries.fetch(this.schedule.jobDetail(jobId));
    if (!isWanted()) return;
    const suptype = kindForConcierge(job, jobStatus);
    if (suptype) await this.contactConcierge('Job Issue', { suptype, job, ...aboutJob(job) });
    else await this.panel.navigateTo('job-issue-detail', { jobId, jobStatus });
  }

  contactConcierge(title: string, metadata?: object): Promise<void> {
    return this.panel.navigateTo('contact-concierge', {
      title,
      type: JOB_ISSUE,
      ...(metadata && { metadata }),
    });
  }
}
