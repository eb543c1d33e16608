import { Component, inject, input } from '@angular/core';
import { ToDosProvider } from '~/checklists/shared/to-dos-provider';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { JobChecklistDisplayComponent } from '~/job/shared/job-checklist-display-component';
import type { JobDetail } from '~/models/job-detail';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { JobMediaCardComponent } from '../shared/job-media-card-component';
import { JobNoteComponent } from './job-note-component';

/** The results of a job. Its note and the photos from before belong to the checklist, and are hidden without one. */
@Component({
  selector: 'app-job-results',
  imports: [
    JobChecklistDisplayComponent,
    JobMediaCardComponent,
    JobNoteComponent,
    LoadErrorComponent,
    TranslatePipe,
  ],
  template: `
    @if (rooms.data()?.length) {
      <h2 class="title-inline">{{ 'Checklist' | translate }}</h2>
      <app-job-note [bookingId]="job().booking.id" />
      <app-job-media-card category="before_job" [jobId]="job().job.id" [pros]="job().homekeepers" />
      <app-job-checklist-display [jobId]="job().job.id" />
    } @else if (!rooms.data()) {
      <vesk-load-error [query]="rooms" />
    }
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
  private readonly toDosProvider = inject(ToDosProvider);

  readonly job = input.required<JobDetail>();

  protected readonly rooms = query(() => this.toDosProvider.getToDosForPastJob(this.job().job.id));
}
