import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { QueryClient } from '~/core/data/query-client';
import { ModalService } from '~/core/modal/modal-service';
import { AuthState } from '~/core/session/auth-state';
import { WindowService } from '~/core/window/window-service';
import { AboutThisPageService } from '../shared/about-this-page-service';
import { isStepDone } from '../shared/onboarding-flow';
import { OnboardingProvider } from '../shared/onboarding-provider';
import { FLOWS, type Flow, type ModalFlow, flowTexts } from './modal-flows';

/**
 * Offers a flow of getting started over the present page:
 *
 *     void this.onboardingModal.showOnboardingIfFlowNotComplete('toDos');
 */
@Injectable({ providedIn: 'root' })
export class OnboardingModalService {
  private readonly modals = inject(ModalService);
  private readonly window = inject(WindowService);
  private readonly queries = inject(QueryClient);
  private readonly client = inject(ClientService);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly aboutThisPage = inject(AboutThisPageService);
  private readonly authState = inject(AuthState);
  private readonly authModal = inject(AuthModalService);

  /** Only for accounts that are offered getting started. */
  async showOnboardingIfFlowNotComplete(flow: ModalFlow): Promise<void> {
    if (!this.authState.signedIn() || this.authModal.isOpen()) return;
    if (!this.onboarding.isOfferedTo(await this.client.getMe())) return;
    if (!(await this.isComplete(flow))) await this.open(flow);
  }

  /** Resolves when the modal is closed. People who leave early see the flow's introduction again, if it has one. */
  async open(flow: ModalFlow): Promise<void> {
    const { title, description } = flowTexts(flow, { lacksProperty: false, isWide: true });
    const options = { label: title, params: { flow } };
    const { beginsAtOnce, introducedAs }: Flow = FLOWS[flow];
    const isIntroduced =
      !!description && !(beginsAtOnce === 'narrow' ? !this.window.isDesktopRes : beginsAtOnce);
    const steps = import('./onboarding-modal-component').then((file) => file.OnboardingModalComponent);
    if (isIntroduced) {
      const intro = import('./onboarding-intro-component').then((file) => file.OnboardingIntroComponent);
      if (!(await this.modals.open<true>(intro, options))) return;
    }
    const isDone = await this.modals.open<true>(steps, { ...options, width: '600px', narrow: 'page' });
    // If saving fails, the device remembers the dismissal, and saves it with the next one.
    if (isDone && introducedAs) await this.aboutThisPage.dismiss(introducedAs).catch(() => undefined);
    if (!isDone && isIntroduced) await this.open(flow);
  }

  private async isComplete(flow: ModalFlow): Promise<boolean> {
    const { introducedAs }: Flow = FLOWS[flow];
    if (introducedAs) return !this.aboutThisPage.isShown(introducedAs);
    if (flow === 'schedule') return (await this.client.getAddresses()).length > 0;
    return isStepDone(await this.queries.fetch(this.onboarding.goals), flow);
  }
}
