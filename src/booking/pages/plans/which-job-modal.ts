import { Component, inject } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import type { PlannedJob } from './plan-summary';

/** Asks which of several single jobs to move. Closes with the id of its booking. */
@Component({
  selector: 'app-which-job-modal',
  imports: [CardButtonComponent, CardComponent, ParseDateTimePipe, ServiceTitlePipe, TranslatePipe],
  template: `
    <div class="column">
      <h2 class="header-inline question">{{ 'Which job would you like to reschedule?' | translate }}</h2>
      @for (job of planned; track job.bookingId) {
        @let date = job.start | parseDateTime: 'ddd MMM d';
        @let time = job.start | parseDateTime: 'h:mma';
        <vesk-card class="card-button-only">
          <vesk-card-button (action)="modal.close(job.bookingId)">
            <b>{{ job.service | serviceTitle }}</b>
            <div>{{ '{date} at {time}' | translate: { date, time } }}</div>
          </vesk-card-button>
        </vesk-card>
      }
    </div>
  `,
  styleUrl: '../small-page.scss',
  styles: `
    :host {
      display: block;
      padding: 20px 24px 24px;
    }
  `,
})
export class WhichJobModal {
  protected readonly modal = inject<ModalRef<number>>(ModalRef);
  protected readonly planned = inject(PageParams).get<PlannedJob[]>('planned') ?? [];
}
