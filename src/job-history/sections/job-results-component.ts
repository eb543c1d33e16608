import { Component, input } from '@angular/core';
import type { JobDetail } from '~/models/job-detail';
import { JobMediaCardComponent } from '../media/job-media-card-component';

/** What came of a job. Its note and the photos of before belong to the checklist, and show only with one. */
@Component({
  selector: 'app-job-results',
  imports: [JobMediaCardComponent],
  template: `
    <app-job-media-card category="after_job" [jobId]="job().job.id" [pros]="job().homekeepers" />
  `,
  styles: `
    :host {
      display: contents;
    }

    h2 {
      margin: 12px 0 0;
    }
  `,
})
export class JobResultsComponent {
  readonly job = input.required<JobDetail>();
}
