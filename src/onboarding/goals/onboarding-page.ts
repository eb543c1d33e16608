import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { agentParams } from '~/ai/shared/agents';
import { query } from '~/core/data/query';
import { Steps } from '~/core/data/steps';
import { together } from '~/core/data/together';
import { environment } from '~/core/environment/environment';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { typedOn } from '~/core/forms/typed-on';
import { ModalService } from '~/core/modal/modal-service';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { SlowPress } from '~/core/util/slow-press';
import { UtilService } from '~/core/util/util-service';
import { CommunicationService } from '~/messages/shared/communication-service';
import { hasBothNumbers } from '~/messages/shared/proxy-number';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { getStepData, isStepName } from '../shared/onboarding-flow';
import { OnboardingProvider } from '../shared/onboarding-provider';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';
import { type UserGoal, type UserGoalStep, doneLast, goalProgress, isDone } from '../shared/user-goal';
import { GoalTasksCardComponent } from './goal-tasks-card-component';
import { GoalsService } from './goals-service';

/** Lists the goals of getting started. Each step opens the page that completes it. */
@Component({
  selector: 'app-onboarding-goals',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    FormDirective,
    GoalTasksCardComponent,
    ImageComponent,
    InputComponent,
    LoadErrorComponent,
    StepFrameComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './onboarding-page.html',
  styleUrl: './onboarding-page.scss',
})
export class OnboardingPage {
  private readonly onboarding = inject(OnboardingProvider);
  private readonly client = inject(ClientService);
  private readonly communication = inject(CommunicationService);
  private readonly host = stepHost();
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly modals = inject(ModalService);
  private readonly util = inject(UtilService);
  protected readonly goalsService = inject(GoalsService);
  private readonly press = new SlowPress(10_000);

  private readonly chosenGoals = query(() => this.onboarding.goals);
  private readonly account = query(() => this.client.me);
  /** Read to complete the step for the numbers if they were bought elsewhere. */
  private readonly numbers = query(() => this.communication.proxyNumbers);
  protected readonly showAdvancedSteps = computed(
    () => this.account.data()?.customer_account.advanced_onboarding === true,
  );
  private readonly ownSteps = query(() => (this.showAdvancedSteps() ? this.onboarding.ownSteps : null));
  protected readonly reads = together(this.chosenGoals, this.account, this.ownSteps);

  protected readonly goals = computed(() => {
    const goals = this.chosenGoals.data();
    return goals && doneLast(goals);
  });
  protected readonly automatedPercentage = computed(() => goalProgress(this.goals() ?? []));
  /** The ids of steps that were just ticked, until the back end has them. */
  private readonly ticked = signal<readonly number[]>([]);
  protected readonly advancedSteps = computed(() =>
    this.ownSteps
      .data()
      ?.map((step) => ({ ...step, isDone: isDone(step) || this.ticked().includes(step.id) })),
  );

  protected readonly task = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, CustomValidators.notBlank],
  });
  protected readonly submission = new Submission(new FormGroup({ task: this.task }));
  private readonly additions = new Steps();

  protected readonly offersCall = !!environment.web_site;

  protected readonly updateGoal = pressAction(async ({ id }: UserGoal) => {
    await this.goalsService.updateChosenGoal(id, true);
    this.util.showSuccess('Goals updated');
  });

  protected readonly addAdvancedStep = pressAction(async () => {
    if (!this.submission.check()) return;
    const typed = this.task.value;
    const text = typed.trim();
    await this.additions.create(
      text,
      () => this.goalsService.createAdvancedStep(text),
      () => this.goalsService.findAdvancedStep(text),
    );
    this.additions.reset();
    this.submission.hideErrors();
    this.task.reset(typedOn(typed, this.task.value));
  });

  protected readonly markAdvancedStepAsDone = pressAction(async ({ id }: UserGoalStep) => {
    this.ticked.update((ids) => [...ids, id]);
    try {
      await this.goalsService.markAdvancedStepAsDone(id);
    } finally {
      // From now on, shows the stored state.
      this.ticked.update((ids) => ids.filter((other) => other !== id));
    }
  });

  constructor() {
    effect(() => {
      if (!hasBothNumbers(this.numbers.data() ?? [])) return;
      untracked(() => void this.onboarding.markGoalAsCompleted('enableGuestSmartNumber'));
    });
  }

  protected goToStepDetails(step: UserGoalStep): Promise<void> {
    return this.press.run(async (isWanted) => {
      if (!(await this.goalsService.isStillOpen(step)) || !isWanted()) return;
      const { flow, agent, address } = getStepData(step.title) ?? {};
      if (agent) await this.panel.navigateTo('agent', { ...agentParams(agent), finishesStep: true });
      else if (address) await this.navCtrl.navigateForward(address);
      else if (isStepName(flow)) await this.host.open(flow);
    });
  }

  protected openVideo({ videoUrl }: UserGoal): void {
    void this.modals.open(
      import('../dialogs/video-tutorial-component').then((m) => m.VideoTutorialComponent),
      { label: 'Video Tutorial', params: { videoUrl }, width: '560px' },
    );
  }

  protected openDemoUrl(): void {
    void this.util.openUrl(`${environment.web_site}/demo`);
  }
}
