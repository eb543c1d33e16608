import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { FormControl } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { MessageInputComponent } from '~/ui-kit/elements/message-input/message-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { AiLoaderComponent } from '~/ui-kit/layout/ai-loader/ai-loader-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import type { AgentSettings } from '../agent-settings';
import { LlmService } from '../shared/llm-service';
import {
  generateClarifyingQuestions,
  generateRecommendations,
  type RecommendedConfig,
} from './wizard-advice';

interface WizardMessage {
  role: 'ai' | 'user';
  content: string;
}

const agentInitialQuestions = new Map(
  Object.entries({
    schedule_agent:
      'What do you do today to schedule jobs, confirm with pros, or make sure jobs happen the way you want?',
    messages_agent: 'How do you currently handle messages from pros or clients?',
    job_quality_agent: 'How do you currently ensure job quality after a job is completed?',
    restocking_agent: 'How do you currently manage restocking and inventory?',
    bills_agent: 'How do you currently manage and track bills?',
    issues_agent: 'How do you currently handle issues reported at properties?',
    maintenance_agent: 'How do you currently manage maintenance tasks?',
    my_pros_agent: 'How do you currently manage your relationships with pros?',
    upsells_agent: 'How do you currently identify upsell opportunities?',
  }),
);

/** A short conversation that ends in a proposal of triggers and instructions for a new agent. */
@Component({
  selector: 'app-agent-wizard',
  imports: [
    AiLoaderComponent,
    ButtonComponent,
    CardComponent,
    FormDirective,
    LoaderComponent,
    MessageInputComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './agent-wizard-component.html',
  styleUrl: './agent-wizard-component.scss',
})
export class AgentWizardComponent {
  private readonly llmService = inject(LlmService);
  private readonly util = inject(UtilService);
  private readonly chat = viewChild.required<ElementRef<HTMLElement>>('chat');
  private readonly box = viewChild(MessageInputComponent);

  readonly agent = input.required<AgentSettings>();
  readonly pageName = input.required<string>();
  /** Saves the proposal, or throws. */
  readonly apply = input.required<(config: RecommendedConfig) => Promise<void>>();

  protected readonly wizardInput = new FormControl('', { nonNullable: true });
  protected readonly wizardStep = signal<'initial' | 'clarifying' | 'generating' | 'review'>('initial');
  protected readonly isWizardProcessing = signal(false);
  protected readonly recommendedConfig = signal<RecommendedConfig | undefined>(undefined);
  protected readonly wizardMessages = linkedSignal<string, WizardMessage[]>({
    source: () => this.agent().key,
    computation: (key, before) => before?.value ?? [{ role: 'ai', content: openingOf(key) }],
  });

  protected readonly triggersToEnable = computed(() =>
    (this.recommendedConfig()?.triggers ?? [])
      .filter(({ enabled }) => enabled)
      .map(({ key }) => this.agent().allowed_triggers.find((trigger) => trigger.key === key)?.title ?? key),
  );

  /** Returns at once, so that the box is emptied while the model thinks. */
  protected readonly sendWizardMessage = () => {
    const content = this.wizardInput.value.trim();
    if (!content || this.isWizardProcessing()) return;
    const say = () => this.wizardMessages.update((messages) => [...messages, { role: 'user', content }]);
    if (this.wizardStep() !== 'initial') return say();
    void this.process('Failed to process your response. Please try again.', async () => {
      say();
      await this.clarify(content).catch((error: unknown) => {
        this.wizardInput.setValue([content, this.wizardInput.value].filter(Boolean).join('\n'));
        throw error;
      });
    });
  };

  protected readonly finishClarifying = () => {
    if (this.isWizardProcessing()) return;
    // Also sends an answer that still stands in the box.
    this.sendWizardMessage();
    this.wizardInput.setValue('');
    void this.process('Failed to generate recommendations. Please try again.', () =>
      this.recommend('Creating your recommended configuration based on your responses...'),
    );
  };

  protected readonly applyWizardRecommendations = async () => {
    const config = this.recommendedConfig();
    if (!config) return;
    try {
      await this.apply()(config);
      this.util.showSuccess('Agent configured successfully!');
    } catch (error) {
      this.util.showError(errorMessage(error, 'Failed to apply configuration. Please try again.'), 10_000);
    }
  };

  constructor() {
    afterNextRender(() => this.box()?.focusInput());
    afterRenderEffect(() => {
      this.wizardMessages();
      this.isWizardProcessing();
      const chat = this.chat().nativeElement;
      chat.scrollTop = chat.scrollHeight;
    });
  }

  /** Runs `work`. If it fails, the conversation returns to where it stood. */
  private async process(failure: string, work: () => Promise<void>): Promise<void> {
    const [step, messages] = [this.wizardStep(), this.wizardMessages()];
    this.isWizardProcessing.set(true);
    try {
      await work();
    } catch {
      this.util.showError(failure);
      this.wizardStep.set(step);
      this.wizardMessages.set(messages);
    } finally {
      this.isWizardProcessing.set(false);
      this.box()?.focusInput();
    }
  }

  private async clarify(initialAnswer: string): Promise<void> {
    const questions = await generateClarifyingQuestions(this.llmService, this.pageName(), initialAnswer);
    if (!questions.length) return this.recommend('Creating your recommended triggers and instructions...');
    this.wizardStep.set('clarifying');
    this.sayAfter(
      this.wizardMessages(),
      translate('Here are a few questions to help me configure this agent:'),
      questions.map((question, index) => `${index + 1}. ${question}`).join('\n'),
      translate(
        `Feel free to answer any or all of these. Click "Generate Initial Configuration" when you're ready to proceed.`,
      ),
    );
  }

  private async recommend(announcement: string): Promise<void> {
    const messages = this.wizardMessages();
    const answers = messages.filter(({ role }) => role === 'user').map(({ content }) => content);
    this.wizardStep.set('generating');
    this.sayAfter(messages, translate(announcement));
    this.recommendedConfig.set(
      await generateRecommendations(this.llmService, this.pageName(), this.agent(), answers),
    );
    this.wizardStep.set('review');
    this.sayAfter(
      messages,
      translate(
        'Here are my recommended settings based on your workflow. Review them below and click "Apply Configuration" when ready.',
      ),
    );
  }

  private sayAfter(messages: WizardMessage[], ...paragraphs: string[]): void {
    this.wizardMessages.set([...messages, { role: 'ai', content: paragraphs.join('\n\n') }]);
  }
}

function openingOf(agentKey: string): string {
  const question = agentInitialQuestions.get(agentKey);
  if (!question) return translate('How do you currently handle this workflow?');
  const greeting = translate('Let me help you configure this agent by understanding your current workflow.');
  return `${greeting}\n\n${translate(question)}`;
}
