import { Injectable, inject } from '@angular/core';
import { LlmService } from '~/ai/shared/llm-service';
import { formatKey } from '~/core/format/format-key';
import type { WorkflowDraftAction } from '../shared/workflow';

export interface WorkflowReviewRequest {
  name: string;
  trigger?: { name?: string };
  /** An action without a chosen type has no `key`. The review leaves it out, but counts it in the numbering. */
  actions: Partial<Pick<WorkflowDraftAction, 'key' | 'name' | 'input_values'>>[];
}

export interface WorkflowReviewItem {
  actionIndex: number;
  actionKey: string;
  fieldKey: string;
  fieldLabel: string;
  /** The summary that the model was given. */
  currentText: string;
  /** Markdown. */
  suggestion: string;
  type: 'suggestion';
}

export interface WorkflowReviewResult {
  items: WorkflowReviewItem[];
  hasIssues: boolean;
  hasSuggestions: boolean;
  timestamp: string;
}

// Not translated: for the language model.
const SYSTEM_PROMPT = `You are reviewing workflows in VESK (property management software). Focus on clarity and actionability.

Format your response as a brief list organized by action:
- One specific improvement per action (if needed)
- Start each line with the action number/name
- Be concise - no separate sections or verbose explanations
- Use simple markdown (bold, line breaks)

"Concierge Actions" = tasks for human staff, so require clear instructions.

If workflow is good as-is, respond with hasSuggestion: false.
Return JSON: { "hasSuggestion": boolean, "suggestion": "your brief feedback or empty string" }`;

const RESPONSE_SCHEMA = {
  type: 'object',
  properties: { hasSuggestion: { type: 'boolean' }, suggestion: { type: 'string' } },
  required: ['hasSuggestion', 'suggestion'],
};

// Not translated: nobody sees it.
const WHOLE_WORKFLOW = {
  actionIndex: 0,
  actionKey: 'workflow',
  fieldKey: 'overall',
  fieldLabel: 'Workflow Review',
};

/** Asks the language model to review a workflow. This is only advice: if the review fails, it is empty. */
@Injectable({ providedIn: 'root' })
export class AiReviewService {
  private readonly llm = inject(LlmService);

  async reviewWorkflow(request: WorkflowReviewRequest): Promise<WorkflowReviewResult> {
    const currentText = summaryOf(request);
    const suggestion = currentText && (await this.suggestionFor(currentText));
    const items: WorkflowReviewItem[] = suggestion
      ? [{ ...WHOLE_WORKFLOW, currentText, suggestion, type: 'suggestion' }]
      : [];
    return { items, hasIssues: false, hasSuggestions: items.length > 0, timestamp: new Date().toISOString() };
  }

  private async suggestionFor(prompt: string): Promise<string | undefined> {
    try {
      const { result } = await this.llm.suggest<{ hasSuggestion: boolean; suggestion: string }>({
        systemPrompt: SYSTEM_PROMPT,
        prompt,
        responseSchema: RESPONSE_SCHEMA,
        maxTokens: 300,
      });
      const { hasSuggestion, suggestion } = result ?? {};
      return hasSuggestion === true && typeof suggestion === 'string' ? suggestion : undefined;
    } catch (error) {
      console.error('Error reviewing workflow:', error);
      return undefined;
    }
  }
}

// Not translated: for the language model.
function summaryOf({ name, trigger, actions }: WorkflowReviewRequest): string {
  const lines = actions.flatMap(({ key, name, input_values = {} }, position) => {
    if (!key) return [];
    const texts = Object.entries(input_values).flatMap(([input, value]) =>
      typeof value === 'string' && value.trim() ? `   ${formatKey(input)}: ${value}` : [],
    );
    return ['', `${position + 1}. ${name || key}`, ...texts];
  });
  if (!lines.length) return '';
  const triggerLine = trigger ? [`Trigger: ${trigger.name || 'Unknown'}`] : [];
  return [`Workflow: ${name}`, ...triggerLine, '', 'Actions:', ...lines].join('\n');
}
