import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage, isFinalRefusal, isRefusal, isSignedOut } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { UtilService } from '~/core/util/util-service';
import { ReportIssueService } from '~/maintenance/shared/report-issue-service';
import { scheduleText, taskPropertyName, taskTitle, urgencyOf } from '~/maintenance/shared/task-words';
import { TaskWrites } from '~/maintenance/shared/task-writes';
import type { ConciergeActionSuggestion } from '~/models/concierge-item';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ConciergeApiService } from '../shared/concierge-api-service';
import { CONCIERGE_TASK } from '../shared/tickets';
import { PlanProgressComponent } from './plan-progress-component';
import { StepFormComponent } from './step-form-component';

type Step = ConciergeActionSuggestion;

/** Gives a maintenance task to the concierge, with the AI's suggested steps. Parameters: `taskId`, `isAddingIssue`. */
@Component({
  selector: 'app-create-action-plan-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    PlanProgressComponent,
    StepFormComponent,
    TextComponent,
  ],
  templateUrl: './create-action-plan-page.html',
  styleUrl: './create-action-plan-page.scss',
})
export class CreateActionPlanPage {
  private readonly params = inject(PageParams);
  private readonly tasks = inject(ReportIssueService);
  private readonly taskWrites = inject(TaskWrites);
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly client = inject(ClientService);
  private readonly auth = inject(AuthState);
  private readonly queries = inject(QueryClient);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);
  private readonly writes = new Steps();

  private readonly taskId = Number(this.params.get('taskId'));
  protected readonly pageTitle = this.params.get('isAddingIssue') ? 'Task Added' : 'Create Action Plan';
  protected readonly task = query(() => (this.taskId ? this.tasks.issueReport(this.taskId) : null));
  private readonly properties = query(() => this.client.properties);
  protected readonly propertyName = computed(() =>
    taskPropertyName(this.properties.data()?.find(({ id }) => id === this.task.data()?.address_id)),
  );

  /** Undefined while the AI makes the plan. */
  protected readonly plan = signal(this.params.get<Step[]>('plan'));
  /** The step whose form is open. */
  protected readonly editing = signal<Step | 'new' | null>(null);
  /** Whether the concierge has the steps. Then they can't change, and only the assignment is left to do. */
  private readonly isSent = computed(() => this.params.get('isSent') === true);
  /** Whether the concierge may have the steps, because the answer was lost. A change now could be lost. */
  private readonly mayBeSent = signal(false);
  /** Whether leaving would lose changes to the steps. */
  protected readonly isChanged = computed(() => !!this.params.get('plan') && !this.isSent());
  protected readonly isLocked = computed(() => this.isSent() || this.mayBeSent());
  protected readonly error = signal('');

  protected readonly taskTitle = taskTitle;
  protected readonly urgencyOf = urgencyOf;
  protected readonly scheduleText = scheduleText;

  constructor() {
    effect(() => {
      if (this.taskId && !this.plan() && !this.auth.hasEnded()) untracked(() => void this.loadPlan());
    });
    effect(() => {
      if (!this.taskId || isFinalRefusal(this.task.error()))
        untracked(() => void this.navCtrl.navigateRoot('maintenance'));
    });
  }

  protected readonly createConciergeActionPlan = () =>
    this.handOver(async () => {
      if (!this.isSent()) await this.sendSteps();
      await this.assign();
      this.util.showSuccess('Concierge action plan created!');
    });

  @Loading()
  protected skipActionPlan(): Promise<void> {
    return this.handOver(() => this.assign());
  }

  protected saveStep(saved: Step): void {
    const before = this.editing();
    const plan = this.plan() ?? [];
    this.keep(before === 'new' ? [...plan, saved] : plan.map((step) => (step === before ? saved : step)));
    this.editing.set(null);
  }

  protected deleteSuggestion(deleted: Step): void {
    this.keep((this.plan() ?? []).filter((step) => step !== deleted));
  }

  private async loadPlan(): Promise<void> {
    try {
      this.plan.set((await this.taskWrites.getActionSuggestions(this.taskId)) ?? []);
    } catch (error) {
      // No error: the page asks for the plan again after the sign-in.
      if (isSignedOut(error)) return;
      this.plan.set([]);
      this.error.set(errorMessage(error));
    }
  }

  private keep(plan: Step[]): void {
    this.plan.set(plan);
    this.params.setEntered({ plan });
  }

  private async sendSteps(): Promise<void> {
    const plan = this.plan() ?? [];
    const items = plan.map(({ title: subject, description: body, scheduled }) => ({
      type: CONCIERGE_TASK,
      data: { subject, body, scheduled, emails: [], attachments: [] },
    }));
    const formerIds = this.task.data()?.concierge_items?.map(({ id }) => id) ?? [];
    await this.writes.create<unknown>(
      'steps',
      () =>
        this.conciergeApi.createManyConciergeItems(items, this.taskId).catch((error: unknown) => {
          this.mayBeSent.set(!isRefusal(error));
          if (this.mayBeSent()) this.editing.set(null);
          throw error;
        }),
      async () => {
        const { concierge_items } = await this.queries.fetch(this.tasks.issueReport(this.taskId), 0);
        return concierge_items?.find(({ id }) => !formerIds.includes(id));
      },
    );
    this.editing.set(null);
    this.params.set({ plan, isSent: true });
  }

  private assign(): Promise<unknown> {
    return this.taskWrites.updateIssueReport(this.taskId, { assigned_to_concierge: true });
  }

  private async handOver(work: () => Promise<unknown>): Promise<void> {
    this.error.set('');
    try {
      await work();
    } catch (error) {
      this.error.set(errorMessage(error));
      return;
    }
    if (this.panel.top()?.params === this.params) this.panel.closeRightSidePanel();
    else await this.panel.leavePage(this.params, { backPage: 'maintenance' });
  }
}
