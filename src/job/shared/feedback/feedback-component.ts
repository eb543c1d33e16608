import { Component, computed, inject, input, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ProRatingComponent } from '../../feedback/pro-rating-component';

/**
 * Shows the review of each pro of a finished job, or invites to give one. Takes no room if the job has no pros.
 *
 *     <app-feedback [cleaningId]="jobId" />
 */
@Component({
  selector: 'app-feedback',
  imports: [CardComponent, ProRatingComponent],
  template: `
    @if (proJobIds().length) {
      <vesk-card>
        <div>
          @for (id of proJobIds(); track id) {
            @if (edited() === null || edited() === id) {
              <app-pro-rating
                [jobId]="cleaningId()"
                [hkJobId]="id"
                [isEdited]="edited() === id"
                (edit)="edited.set(id)"
                (opened)="edited.set(null)"
              />
            }
          }
        </div>
      </vesk-card>
    }
  `,
  styles: `
    div {
      display: grid;
      gap: 20px;
    }
  `,
  host: { '[style.display]': 'proJobIds().length ? "block" : "none"' },
})
export class FeedbackComponent {
  private readonly schedule = inject(ScheduleService);

  readonly cleaningId = input.required<number>();

  private readonly job = query(() => this.schedule.jobDetail(this.cleaningId()));
  protected readonly proJobIds = computed(() => {
    const job = this.job.data();
    return job?.homekeepers.length ? job.homekeeper_jobs.slice(0, 2).map(({ id }) => id) : [];
  });
  /** The id in `proJobIds` whose review is being changed. */
  protected readonly edited = signal<number | null>(null);
}
