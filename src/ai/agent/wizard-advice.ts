import type { AgentSettings, AgentUserSettings } from '../agent-settings';
import type { LlmService } from '../shared/llm-service';

export interface RecommendedConfig {
  triggers: { key: string; enabled: boolean }[];
  instructions: string;
}

type Model = Pick<LlmService, 'suggest'>;

/** The actions that the messages agent may not take until the customer allows them. */
// Not translated: compared with the back end's titles.
const BLOCKED_FOR_MESSAGES = ['Cancel Booking', 'Reschedule Booking', 'Reply to pros'];
// Not translated: the wizard shows a text of its own.
const MISFIT = 'The answer of the language model does not fit its schema.';

export function shouldShowGettingStartedWizard({ user_settings }: AgentSettings): boolean {
  return user_settings.enabled !== true && !user_settings.global?.instructions?.trim();
}

/** Resolves with the model's questions, perhaps none. */
export async function generateClarifyingQuestions(
  model: Model,
  pageName: string,
  initialAnswer: string,
): Promise<string[]> {
  // Not translated: for the language model.
  const { result } = await model.suggest<{ questions: unknown }>({
    systemPrompt: `You are an AI assistant helping configure a ${pageName}. Based on the user's workflow description, generate 2-4 clarifying questions to better understand their needs. Focus on specific triggers, edge cases, and priorities. Keep questions concise.`,
    prompt: `User's current workflow: "${initialAnswer}"`,
    responseSchema: {
      type: 'object',
      properties: { questions: { type: 'array', items: { type: 'string' }, minItems: 1, maxItems: 4 } },
      required: ['questions'],
    },
  });
  const questions = result && (result.questions ?? []);
  if (!Array.isArray(questions) || !questions.every((question) => typeof question === 'string')) {
    throw new Error(MISFIT);
  }
  return questions;
}

export async function generateRecommendations(
  model: Model,
  pageName: string,
  { allowed_triggers }: AgentSettings,
  answers: string[],
): Promise<RecommendedConfig> {
  const available = JSON.stringify(allowed_triggers.map(({ key, title }) => ({ key, title })));
  // Not translated: for the language model.
  const { result } = await model.suggest<{ enabledTriggers: unknown; globalInstructions: unknown }>({
    systemPrompt: [
      `You are an AI assistant configuring a ${pageName}. Based on the user's workflow description and additional context they provided, recommend which triggers to enable and what instructions to set.`,
      `Available triggers for this agent:\n${available}`,
      "Only recommend enabling triggers that are clearly relevant to the user's needs. Generate specific, actionable instructions.",
    ].join('\n\n'),
    prompt: `User's responses:\n${answers.join('\n\n')}`,
    responseSchema: {
      type: 'object',
      properties: {
        enabledTriggers: {
          type: 'array',
          items: {
            type: 'object',
            properties: { key: { type: 'string' }, enabled: { type: 'boolean' } },
            required: ['key', 'enabled'],
          },
        },
        globalInstructions: { type: 'string' },
      },
      required: ['enabledTriggers', 'globalInstructions'],
    },
  });
  const { enabledTriggers: triggers, globalInstructions: instructions } = result ?? {};
  if (!Array.isArray(triggers) || !triggers.every(isTriggerChoice) || typeof instructions !== 'string') {
    throw new Error(MISFIT);
  }
  return { triggers, instructions };
}

function isTriggerChoice(value: unknown): value is RecommendedConfig['triggers'][number] {
  const { key, enabled } = Object(value) as Record<string, unknown>;
  return typeof key === 'string' && typeof enabled === 'boolean';
}

/**
 * Puts the recommendation into the settings. The agent stays off. Triggers without a recommendation stay as they are.
 */
export function withRecommendation(
  agent: AgentSettings,
  settings: AgentUserSettings,
  { triggers, instructions }: RecommendedConfig,
): AgentUserSettings {
  const blocked = agent.key === 'messages_agent' ? BLOCKED_FOR_MESSAGES : [];
  const block_actions = agent.allowed_actions
    .filter(({ title }) => blocked.includes(title))
    .map(({ key }) => key);
  const recommended = new Map(triggers.map(({ key, enabled }) => [key, enabled]));
  return {
    enabled: false,
    global: { instructions, block_actions },
    triggers: Object.fromEntries(
      Object.entries(settings.triggers).map(([key, trigger]) => [
        key,
        { ...trigger, enabled: recommended.get(key) ?? trigger.enabled },
      ]),
    ),
  };
}
