import { TestBed } from '@angular/core/testing';
import { QueryClient } from '~/core/data/query-client';
import { HttpClientService } from '~/core/http/http-client-service';
import { provideHttp } from '~/core/http/http-providers';
import { AuthState } from '~/core/session/auth-state';
import { type TestBackEnd, startBackEnd } from '~/test-back-end';
import { type OnboardingFlow, stepsOfFlow } from './onboarding-flow';
import { OnboardingProvider } from './onboarding-provider';

describe('marking steps as done', () => {
  let backEnd: TestBackEnd;

  async function start(email?: string): Promise<OnboardingProvider> {
    backEnd = await startBackEnd(email);
    TestBed.configureTestingModule({ providers: [provideHttp()] });
    return TestBed.inject(OnboardingProvider);
  }

  /** The states as a screen would show them. */
  async function statesOf(flow: OnboardingFlow): Promise<string[]> {
    const goals = await TestBed.inject(QueryClient).fetch(TestBed.inject(OnboardingProvider).goals);
    return stepsOfFlow(goals, flow).map(({ state }) => state);
  }

  afterEach(() => {
    backEnd.stop();
    vi.restoreAllMocks();
  });

  it.each([
    { email: 'rental@example.com', flow: 'restockingAgent', posts: 1, states: ['done'] },
    { email: 'rental@example.com', flow: 'addPros', posts: 0, states: ['done'] },
    { email: 'rental@example.com', flow: 'bills', posts: 0, states: [] },
    { email: 'home@example.com', flow: 'restockingAgent', posts: 0, states: [] },
  ] as const)('marks $posts steps of $flow for $email', async ({ email, flow, posts, states }) => {
    const onboarding = await start(email);
    await onboarding.completeSteps(flow);
    expect(backEnd.takeCalls().filter((call) => call.startsWith('POST'))).toHaveLength(posts);
    expect(await statesOf(flow)).toEqual(states);
  });

  it('sends no request for a visitor', async () => {
    const onboarding = await start();
    TestBed.inject(AuthState).remove();
    await onboarding.completeSteps('toDos');
    expect(backEnd.takeCalls()).toEqual([]);
  });

  it('hides a failure from other areas, but not from the pages of the steps', async () => {
    const onboarding = await start();
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const post = vi.spyOn(TestBed.inject(HttpClientService), 'post');

    post.mockRejectedValueOnce(new Error('Lost'));
    await onboarding.markGoalAsCompleted('restockingAgent');
    expect(log).toHaveBeenCalledOnce();
    expect(await statesOf('restockingAgent')).toEqual(['open']);

    post.mockRejectedValueOnce(new Error('Lost'));
    await expect(onboarding.completeSteps('restockingAgent')).rejects.toThrow('Lost');
  });
});
