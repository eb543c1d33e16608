import { Component, computed, effect, inject, linkedSignal, signal } from '@angular/core';
import { CardFirst } from '~/account/shared/autopilot/card-first';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { SaveQueue } from '~/core/data/save-queue';
import { environment } from '~/core/environment/environment';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { UtilService } from '~/core/util/util-service';
import type { SelectItem } from '~/models/select-item';
import { getOnboardingFlowName } from '~/onboarding/shared/onboarding-flow';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { HeaderToggleComponent } from '~/ui-kit/layout/header-toggle/header-toggle-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { VideoComponent } from '~/ui-kit/layout/video/video-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import type { AgentSettings, AgentUserSettings } from '../agent-settings';
import { AgentsProvider } from '../shared/agents-provider';
import { AgentForm } from './agent-form';
import { AgentInstructionsComponent } from './agent-instructions-component';
import { AgentWizardComponent } from './agent-wizard-component';
import { type RecommendedConfig, shouldShowGettingStartedWizard, withRecommendation } from './wizard-advice';

type Tab = 'activity' | 'instructions' | 'about';

/** An AI agent: what it did, what starts it and what it is to do. Every change saves itself. Values: `AgentParams`. */
@Component({
  selector: 'vesk-agent',
  imports: [
    AgentInstructionsComponent,
    AgentWizardComponent,
    AlertComponent,
    CardComponent,
    ForAdminsComponent,
    FormDirective,
    HeaderToggleComponent,
    LoadErrorComponent,
    ParseDateTimePipe,
    ScrollWrapperComponent,
    TextComponent,
    TopNavComponent,
    VideoComponent,
    WrapperComponent,
  ],
  templateUrl: './agent-page.html',
  styles: `
    .activity {
      overflow-wrap: anywhere;
    }
    time {
      margin-left: 6px;
      white-space: nowrap;
    }
  `,
})
export class AgentPage {
  protected readonly viewer = inject(Viewer);
  private readonly params = inject(PageParams);
  private readonly agentsProvider = inject(AgentsProvider);
  private readonly cardFirst = inject(CardFirst);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  private readonly flow = this.params.get<string>('flow') ?? '';
  private readonly onboardingFlowName = getOnboardingFlowName(this.flow);
  protected readonly pageName = this.params.get<string>('pageName') ?? 'Agent';
  protected readonly aboutVideoUrl = environment.agent_video_url;

  // The settings are saved whole, so the form never starts from a cached copy.
  protected readonly agent = query(() =>
    this.flow ? { key: ['opened-agent', this.flow], fetch: () => this.readAgent(), age: 0, keep: 0 } : null,
  );
  protected readonly activity = query(() =>
    this.flow ? this.agentsProvider.activity(this.flow, 1, 20) : null,
  );
  protected readonly form = linkedSignal<AgentSettings | undefined, AgentForm | undefined>({
    source: this.agent.data,
    computation: (agent, before) => before?.value ?? (agent && new AgentForm(agent)),
  });

  private readonly isConfigured = signal(false);
  protected readonly showGettingStarted = computed(() => {
    const form = this.form();
    return (
      !!form && this.viewer.isAdmin() && !this.isConfigured() && shouldShowGettingStartedWizard(form.agent)
    );
  });

  protected readonly tabs = computed<SelectItem<Tab>[]>(() => {
    const tabs: SelectItem<Tab>[] = this.showGettingStarted()
      ? [{ value: 'instructions', viewValue: 'Getting Started' }]
      : [
          { value: 'activity', viewValue: 'Activity' },
          { value: 'instructions', viewValue: 'Instructions' },
        ];
    return this.aboutVideoUrl ? [...tabs, { value: 'about', viewValue: 'About' }] : tabs;
  });
  protected readonly selectedTab = computed(() => {
    const tabs = this.tabs().map(({ value }) => value);
    return tabs.find((tab) => tab === this.params.get('tab')) ?? tabs[0];
  });

  /** What the switch shows. It changes before the form does, while the application looks for a payment card. */
  private readonly isSwitchOn = linkedSignal(() => this.form()?.enabled.value);
  protected readonly toggle = computed(() => (this.showGettingStarted() ? null : this.isSwitchOn()));

  /** Whether a step of getting started waits for the switch, which the wizard leaves off. */
  protected readonly waitsForSwitch = computed(
    () => this.params.get<boolean>('finishesStep') === true && this.toggle() === false,
  );

  protected readonly isSaving = signal(false);
  /** Whether the form holds input that could not be saved. */
  protected readonly hasFailed = signal(false);
  private readonly saves = new SaveQueue((form: AgentForm) => this.performUpdateAgent(form, form.settings()));

  protected readonly applyRecommendation = async (config: RecommendedConfig) => {
    const form = this.form();
    if (!form) return;
    const settings = withRecommendation(form.agent, form.settings(), config);
    const saved = await this.performUpdateAgent(form, settings);
    this.form.set(new AgentForm(saved));
    this.isConfigured.set(true);
    this.selectTab('instructions');
  };

  constructor() {
    if (!this.flow) void inject(CustomNavController).navigateRoot('more');
    effect((onCleanup) => {
      const form = this.form();
      const listening = form?.changes.subscribe(() => this.saves.push(form));
      onCleanup(() => listening?.unsubscribe());
    });
  }

  protected selectTab(tab: Tab): void {
    this.params.set({ tab });
  }

  protected async switchAgent(on: boolean): Promise<void> {
    const form = this.form();
    if (!form) return;
    this.isSwitchOn.set(on);
    if (on && !(await this.maySwitchOn(form))) this.isSwitchOn.set(false);
    else if (this.isSwitchOn() === on) form.enabled.setValue(on);
  }

  private maySwitchOn(form: AgentForm): Promise<boolean> {
    const agentPayload = { ...form.settings(), enabled: true };
    const { flow: agentKey, onboardingFlowName } = this;
    const payload = { agentKey, agentPayload, savedBefore: form.saved, onboardingFlowName };
    return this.cardFirst.allows({ type: 'agent-enable', payload }).catch((error: unknown) => {
      this.util.showError(errorMessage(error), 10_000);
      return false;
    });
  }

  private async readAgent(): Promise<AgentSettings> {
    const agents = await this.queries.fetch(this.agentsProvider.settings, 0);
    const agent = agents.find(({ key }) => key === this.flow);
    if (!agent) throw new Error('This agent does not exist.');
    return agent;
  }

  private async performUpdateAgent(form: AgentForm, settings: AgentUserSettings): Promise<AgentSettings> {
    this.isSaving.set(true);
    try {
      const agent = await this.agentsProvider.updateAgentSettings(this.flow, settings, form.saved);
      form.saved = settings;
      this.hasFailed.set(false);
      if (settings.enabled && this.onboardingFlowName) {
        void this.onboarding.markGoalAsCompleted(this.onboardingFlowName);
      }
      return agent;
    } catch (error) {
      this.hasFailed.set(true);
      throw error;
    } finally {
      this.isSaving.set(false);
    }
  }
}
