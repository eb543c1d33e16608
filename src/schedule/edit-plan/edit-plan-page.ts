import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import type { Address } from '~/models/address';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { endNotice } from '../shared/cancellation-fee';
import { ComingJobs } from '../shared/coming-jobs';
import { ScheduleWrites } from '../shared/schedule-writes';
import { WayToSchedule } from '../shared/way-to-schedule';

export interface EditPlanParams {
  address?: Pick<Address, 'id' | 'timezone'>;
  /** A single job has a one-time plan. */
  plan: { id: number };
  type: 'job' | 'plan';
}

const TEXTS = {
  job: {
    title: 'Edit Job',
    reschedule: 'Reschedule Job',
    cancel: 'Cancel Job',
    question: 'Cancel Job?',
    body: 'Are you sure you want to cancel this job?',
  },
  plan: {
    title: 'Edit Plan',
    reschedule: 'Reschedule Plan',
    cancel: 'Cancel Plan',
    question: 'Cancel Plan?',
    body: 'Are you sure you want to cancel this plan? This cancels all its coming jobs.',
  },
};

/** Reschedules or cancels a job or a whole plan. Parameters: `EditPlanParams`. */
@Component({
  selector: 'app-edit-plan-page',
  imports: [ButtonComponent, PageComponent, TranslatePipe],
  template: `
    <app-page canGoBack [title]="texts.title">
      <p class="text-center">{{ 'What would you like to do?' | translate }}</p>
      <vesk-button class="primary full-width" type="button" [text]="texts.reschedule" [action]="reschedule" />
      <vesk-button class="secondary full-width" type="button" [text]="texts.cancel" [action]="cancel" />
    </app-page>
  `,
})
export class EditPlanPage {
  private readonly values: Partial<EditPlanParams> = inject(PageParams).all();
  private readonly comingJobs = inject(ComingJobs);
  private readonly writes = inject(ScheduleWrites);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);
  private readonly wayToSchedule = inject(WayToSchedule);

  private readonly planId = Number(this.values.plan?.id);
  protected readonly texts = this.values.type === 'job' ? TEXTS.job : TEXTS.plan;

  protected readonly reschedule = () =>
    this.panel.navigateTo('book-job', {
      address: this.values.address,
      bookingType: 'reschedule_plan',
      planId: this.planId,
      isReschedulingOneTimePlan: this.values.type === 'job',
    });

  // Not awaited: otherwise the question's own buttons could not be pressed.
  protected readonly cancel = () => void this.askToCancel();

  constructor() {
    if (!this.planId) void this.wayToSchedule.open();
  }

  private readonly askToCancel = pressAction(async () => {
    const { address } = this.values;
    const isCancelled = await this.confirmService.confirm({
      title: this.texts.question,
      body: this.comingJobs
        .bookingsAt(address ? [address] : [])
        .then(
          (coming) => endNotice(coming.filter(({ plan_id }) => plan_id === this.planId)) || this.texts.body,
        ),
      backText: 'Go Back',
      confirmText: this.texts.cancel,
      isDestructive: true,
      confirmAction: () => this.writes.cancelPlan(this.planId),
    });
    if (isCancelled) await this.wayToSchedule.open();
  });
}
