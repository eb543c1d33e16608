import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { LlmService } from '~/ai/shared/llm-service';
import { AiReviewService, type WorkflowReviewRequest } from './ai-review-service';

const input_values = { entity_type_id: '<b>{{1.a}}</b>', blank: '   ', count: 3, attachments: ['a.png'] };

function review(suggest: () => Promise<unknown>, actions: WorkflowReviewRequest['actions']) {
  TestBed.configureTestingModule({ providers: [{ provide: LlmService, useValue: { suggest } }] });
  return TestBed.inject(AiReviewService).reviewWorkflow({ name: 'Mine', trigger: {}, actions });
}

it("shows the model the texts of the actions under their cards' numbers", async () => {
  const suggest = () => Promise.resolve({ result: { hasSuggestion: true, suggestion: 'Say more.' } });
  const { items } = await review(suggest, [{}, { key: 'send_email', input_values }]);
  expect(items).toMatchObject([
    {
      suggestion: 'Say more.',
      currentText:
        'Workflow: Mine\nTrigger: Unknown\n\nActions:\n\n2. send_email\n   Entity Type Id: <b>{{1.a}}</b>',
    },
  ]);
});

it.each([
  ['fails', () => Promise.reject(new Error('Down'))],
  ['misses the schema', () => Promise.resolve({ result: { hasSuggestion: true, suggestion: ['More'] } })],
])('does not stand in the way of publishing when the model %s', async (_, suggest) => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const result = await review(suggest, [{ key: 'send_email' }]);
  expect(result).toMatchObject({ items: [], hasSuggestions: false });
});
