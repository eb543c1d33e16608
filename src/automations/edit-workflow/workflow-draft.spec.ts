import { TestBed } from '@angular/core/testing';
import { provideHttp } from '~/core/http/http-providers';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { WorkflowsProvider } from '../shared/workflows-provider';
import { StepChoices } from './step-choices';
import { WorkflowDraft } from './workflow-draft';
import { WorkflowDrafts } from './workflow-drafts';
import { WorkflowReader } from './workflow-reader';

let backEnd: TestBackEnd;
beforeAll(async () => void (backEnd = await startBackEnd()), 60_000);
afterAll(() => backEnd.stop());

it('makes placeholders name a new trigger if it has the same output, and leaves the others', async () => {
  TestBed.configureTestingModule({ providers: [provideHttp()] });
  const provider = TestBed.inject(WorkflowsProvider);
  const workflow = (await provider.getWorkflows()).find(({ name }) => name === 'Welcome Basket')!;
  const draft = await TestBed.inject(WorkflowDrafts).open(workflow.id);
  const text = () => String(draft.actions()[1]?.values()['body']);
  const first = draft.trigger()!.stepId;
  expect(text()).toContain(`{{${first}.property.address}}`);

  const types = await provider.getWorkflowTriggerTypes();
  const reported = types.find(({ name }) => name === 'Issue Reported')!;
  await TestBed.inject(StepChoices).selectTrigger(draft, reported);
  expect(await draft.settle()).toBe(true);
  expect(draft.trigger()!.stepId).not.toBe(first);
  expect(text()).toContain(`{{${draft.trigger()!.stepId}.property.address}}`);
  expect(text()).toContain(`{{${first}.reservation.check_in_date}}`);
});

it('keeps what a colleague has saved in the same workflow meanwhile', async () => {
  TestBed.configureTestingModule({ providers: [provideHttp()] });
  const provider = TestBed.inject(WorkflowsProvider);
  const reader = TestBed.inject(WorkflowReader);
  const workflow = (await provider.getWorkflows()).find(({ name }) => name === 'Welcome Basket')!;
  const open = async () => {
    const draft = TestBed.runInInjectionContext(() => new WorkflowDraft(workflow.id));
    draft.fill(await reader.read(workflow.id));
    return draft;
  };
  const [theirs, own] = [await open(), await open()];
  theirs.write(theirs.actions()[1]!, { subject: 'Theirs', body: 'Theirs' });
  const [added] = await provider.getWorkflowActionTypes();
  await TestBed.inject(StepChoices).selectActionType(theirs, theirs.addCard(), added!);
  expect(await theirs.settle()).toBe(true);

  own.write(own.actions()[1]!, { body: 'Mine' });
  own.removeCard(own.cards()[0]!);
  expect(await own.settle()).toBe(true);
  const { actions } = await reader.read(workflow.id);
  expect(actions).toHaveLength(theirs.actions().length - 1);
  expect(actions[0]!.values()).toMatchObject({ subject: 'Theirs', body: 'Mine' });
  expect(actions.map(({ stepId }) => stepId)).toEqual(own.actions().map(({ stepId }) => stepId));
});
