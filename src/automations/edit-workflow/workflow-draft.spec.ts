import { TestBed } from '@angular/core/testing';
import { provideHttp } from '~/core/http/http-providers';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { WorkflowsProvider } from '../shared/workflows-provider';
import { StepChoices } from './step-choices';
import { WorkflowDrafts } from './workflow-drafts';

let backEnd: TestBackEnd;
beforeAll(async () => void (backEnd = await startBackEnd()), 60_000);
afterAll(() => backEnd.stop());

it('takes from a changed trigger what that one has too, and leaves the rest as it was', async () => {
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
