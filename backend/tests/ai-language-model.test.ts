import assert from 'node:assert/strict';
import { test } from 'node:test';
import { addTask } from '../maintenance/tasks.ts';
import { typeNamed } from '../records/issue-report.ts';
import { Client, signUp, start } from './client.ts';

const path = 'chat-api/api/autosuggest';
const question = (required: string[], prompt: string, systemPrompt = '') => ({
  systemPrompt,
  prompt,
  responseSchema: { type: 'object', required },
});
const categories = JSON.stringify([
  { id: 1, name: 'Dishwasher Pods' },
  { id: 2, name: 'Dishwasher' },
  { id: 3, name: 'Other' },
]);
const triggers = JSON.stringify([
  { key: 'day', title: 'Every day' },
  { key: 'week', title: 'Every week' },
  { key: 'guests', title: 'Guests check in soon' },
]);
const review = (body: string) =>
  question(
    ['hasSuggestion', 'suggestion'],
    `Workflow: Keys\n\nActions:\n\n1. Wait\n   Unit: days\n\n2. Concierge Action\n   Body: ${body}`,
  );

test('the language model answers by the schema, from the prompt', async (t) => {
  const person = await signUp(await start(t));
  const cases: [object, object][] = [
    [
      question(['subject'], ' Can somebody look at the gate of my house today?'),
      { subject: 'Can somebody look at the gate of my' },
    ],
    [
      question(['category_id'], `Asset: "Steel dishwasher" (no description)\n\n${categories}`),
      { category_id: 2 },
    ],
    [question(['category_id'], `Asset: "Harp" (no description)\n\n${categories}`), { category_id: 3 }],
    [
      question(
        ['globalInstructions', 'enabledTriggers'],
        "User's responses:\nI plan weekly. I call before a guest checks in.\n\nNever cancel.",
        `Triggers:\n${triggers}\n\nBe brief.`,
      ),
      {
        enabledTriggers: [
          { key: 'day', enabled: false },
          { key: 'week', enabled: true },
          { key: 'guests', enabled: true },
        ],
        globalInstructions: 'I plan weekly.\nI call before a guest checks in.\nNever cancel.',
      },
    ],
    [review('Bring the spare key to the pro.'), { hasSuggestion: false, suggestion: '' }],
  ];
  for (const [asked, result] of cases) assert.deepEqual(await person.post(path, asked), { result });
  const { result } = await person.post(path, review('<p>Do it</p>'));
  assert.match(result.suggestion, /^\*\*2\. Concierge Action\*\*: "Body" is very short/);
});

test('the language model refuses strangers and unknown schemas', async (t) => {
  const server = await start(t);
  assert.equal((await new Client(server).send('POST', path, question(['subject'], 'Hi'))).status, 403);
  const person = await signUp(server);
  for (const asked of [question(['poem'], 'Hi'), question(['category_id'], 'Asset: "Harp"')]) {
    assert.equal((await person.send('POST', path, asked)).status, 422);
  }
});

test("an action plan follows the task's kind, title and urgency, for its own account only", async (t) => {
  const server = await start(t);
  const person = await signUp(server);
  const { id: account } = await person.get('api/v1/customer/me');
  const wasps = { address_id: null, title: 'Wasps', issue_report_type_id: typeNamed('pest_report') };
  const { id } = addTask(server, account, { ...wasps, urgency: 'emergency' }, { by: 'Rosa' });
  const asked = { feature: 'concierge_action_suggestion', data: { issue_report_id: id } };
  const plan = 'api/v1/customer/ai/trigger-feature';
  const { data } = await person.post(plan, asked);
  assert.deepEqual(
    data.concierge_action_suggestions.map(({ title }: { title: string }) => title),
    ['Prevent further harm: Wasps', 'Book pest control: Wasps', 'Check that it is done: Wasps'],
  );
  assert.equal((await (await signUp(server)).send('POST', plan, asked)).status, 404);
});
