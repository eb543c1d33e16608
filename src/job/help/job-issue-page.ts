import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { SlowPress } from '~/core/util/slow-press';
import { PastJobsService } from '~/job-history/shared/past-jobs-service';
import type { JobHistoryEntry } from '~/models/job-history-entry';
import { PageComponent } from '~/shell/page/page-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PastJobLabelComponent } from '../shared/help/past-job-label-component';
import { JobIssueRouting } from './job-issue-routing';

const SHORT_LIST = 10;

/** Asks with which past job there was an issue. */
@Component({
  selector: 'app-job-issue-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    LoadErrorComponent,
    PageComponent,
    PastJobLabelComponent,
    TextComponent,
    TranslatePipe,
  ],
  template: `
    <app-page title="Job Issue" canGoBack customBack="get-help">
      @if (history.data()) {
        <div class="fields">
          <p class="text-center">{{ 'Which job did you have an issue with?' | translate }}</p>
          <vesk-card>
            @for (job of shownJobs(); track $index) {
              <vesk-card-button (action)="open(job)">
                <app-past-job-label [job]="job" />
              </vesk-card-button>
            }
            <vesk-card-button (action)="routing.contactConcierge('Job Issue')">
              <vesk-text body="Not Listed" />
            </vesk-card-button>
            @if (isLong()) {
              <vesk-card-button hideArrow (action)="params.set({ showsAll: !showsAll() })">
                <vesk-text [body]="showsAll() ? 'Show less jobs' : 'Show more jobs'" />
              </vesk-card-button>
            }
          </vesk-card>
        </div>
      } @else {
        <vesk-load-error [query]="history" />
      }
    </app-page>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class JobIssuePage {
  private readonly pastJobs = inject(PastJobsService);
  private readonly press = new SlowPress();
  protected readonly params = inject(PageParams);
  protected readonly routing = inject(JobIssueRouting);

  protected readonly history = query(() => this.pastJobs.cleaningsHistory());
  /** Without private pros' jobs, and without requests that never became jobs: no page could go on with these. */
  private readonly jobs = computed(() =>
    (this.history.data() ?? []).filter((job) => !job.is_private && job.cleaning_id !== null),
  );
  protected readonly isLong = computed(() => this.jobs().length > SHORT_LIST);
  protected readonly showsAll = computed(() => !!this.params.get('showsAll'));
  protected readonly shownJobs = computed(() =>
    this.showsAll() ? this.jobs() : this.jobs().slice(0, SHORT_LIST),
  );

  protected open({ cleaning_id, status }: JobHistoryEntry): Promise<void> {
    return this.press.run((isWanted) => this.routing.open(Number(cleaning_id), status, isWanted));
  }
}
