import { TestBed } from '@angular/core/testing';
import { provideHttp } from '~/core/http/http-providers';
import { ModalService } from '~/core/modal/modal-service';
import { type TestBackEnd, startBackEnd } from '~/test-back-end';
import { AboutThisPageService } from '../shared/about-this-page-service';
import { OnboardingProvider } from '../shared/onboarding-provider';
import type { ModalFlow } from './modal-flows';
import { OnboardingModalService } from './onboarding-modal-service';

describe('OnboardingModalService', () => {
  let backEnd: TestBackEnd;

  async function start(email: string) {
    backEnd = await startBackEnd(email);
    TestBed.configureTestingModule({ providers: [provideHttp()] });
    TestBed.inject(AboutThisPageService).introduceAll();
    const open = vi.spyOn(TestBed.inject(ModalService), 'open').mockResolvedValue(undefined);
    const service = TestBed.inject(OnboardingModalService);
    return async (flow: ModalFlow) => {
      open.mockClear();
      await service.showOnboardingIfFlowNotComplete(flow);
      return open.mock.calls.length > 0;
    };
  }

  afterEach(() => backEnd.stop());

  it('offers a flow until it is done', async () => {
    const isOffered = await start('new.host@example.com');
    expect(await isOffered('toDos')).toBe(true);
    await TestBed.inject(OnboardingProvider).completeSteps('toDos');
    expect(await isOffered('toDos')).toBe(false);

    expect(await isOffered('bills')).toBe(true);
    await TestBed.inject(AboutThisPageService).dismiss('bills');
    expect(await isOffered('bills')).toBe(false);

    expect(await isOffered('schedule')).toBe(true);
  });

  it('offers nothing to an older account', async () => {
    const isOffered = await start('rental@example.com');
    expect(await isOffered('toDos')).toBe(false);
  });
});
