import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideHttp } from '~/core/http/http-providers';
import { PageParams } from '~/core/navigation/page-params';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import type { AutopilotPendingAction } from '../shared/autopilot/pending-action';
import { PendingActions } from './pending-actions';

const markGoalAsCompleted = vi.fn();
let actions: PendingActions;

beforeEach(() => {
  markGoalAsCompleted.mockReset();
  TestBed.configureTestingModule({
    providers: [
      provideHttp(),
      provideHttpClientTesting(),
      provideRouter([]),
      { provide: PageParams, useValue: new PageParams() },
      { provide: OnboardingProvider, useValue: { markGoalAsCompleted } },
    ],
  });
  actions = TestBed.runInInjectionContext(() => new PendingActions());
});
afterEach(() => TestBed.inject(HttpTestingController).verify());

const call = (wanted: string, path: string) =>
  vi.waitFor(() =>
    TestBed.inject(HttpTestingController).expectOne(
      ({ method, url }) => method === wanted && url.endsWith(`api/v1/customer/${path}`),
    ),
  );
const post = (path: string) => call('POST', path);

const agent = { agentKey: 'bills_agent', agentPayload: { enabled: false }, savedBefore: { enabled: false } };
const AGENT = 'ai-agents/bills_agent/set-user-settings';

it.each([
  [
    'automatic-booking',
    { automaticBookingPayload: { address_ids: [7] } },
    'automatic-booking-settings/create-many',
    { address_ids: [7] },
    ['enableAutomaticBooking'],
  ],
  ['agent-enable', { ...agent, onboardingFlowName: 'billsAgent' }, AGENT, { enabled: true }, ['billsAgent']],
  ['agent-enable', { ...agent, onboardingFlowName: null }, AGENT, { enabled: true }, []],
  ['workflow-enable', { workflowId: 4 }, 'workflows/4/unpause', {}, []],
])('carries out "%s"', async (type, payload, path, body, goals) => {
  const running = actions.executePendingAction({ type, payload } as AutopilotPendingAction);
  if (type === 'agent-enable') (await call('GET', 'ai-agents')).flush([]);
  const write = await post(path);
  expect(JSON.parse(write.request.body)).toEqual(body);
  expect(markGoalAsCompleted).not.toHaveBeenCalled();
  write.flush({});
  await running;
  expect(markGoalAsCompleted.mock.calls.flat()).toEqual(goals);
});

it('publishes only once if switching on fails at first', async () => {
  const action = { type: 'workflow-publish', payload: { versionId: 9, workflowId: 4 } } as const;
  const first = actions.executePendingAction(action);
  (await post('workflow-versions/9/publish')).flush({});
  (await post('workflows/4/unpause')).flush({}, { status: 500, statusText: 'Failure' });
  await expect(first).rejects.toThrow();

  const second = actions.executePendingAction(action);
  (await post('workflows/4/unpause')).flush({});
  await expect(second).resolves.toMatchObject({ successRoute: 'automations/summary' });
});
