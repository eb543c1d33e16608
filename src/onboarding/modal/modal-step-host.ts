import { inject } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import type { OnboardingFlow } from '../shared/onboarding-flow';
import { OnboardingProvider } from '../shared/onboarding-provider';
import type { StepHost } from '../shared/steps/step-host';
import type { ModalPage } from './modal-page';
import { ModalPages } from './modal-pages';

/** Opens what follows a step in the modal. Each page has its own host, which opens nothing once the page is left. */
export class ModalStepHost implements StepHost {
  private readonly params = inject(PageParams);
  private readonly pages = inject(ModalPages);
  private readonly modal = inject<ModalRef<true>>(ModalRef);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly util = inject(UtilService);

  async open(page: ModalPage, values?: PageValues): Promise<void> {
    if (this.isShown()) this.pages.open(page, values);
  }

  async goOn(page: ModalPage, values?: PageValues): Promise<void> {
    if (this.isShown()) this.pages.replace(page, values);
  }

  async finish(flow: OnboardingFlow | null, toast?: string, unfinished?: ModalPage): Promise<void> {
    if (flow) await this.onboarding.completeSteps(flow);
    if (unfinished) await this.goOn(unfinished);
    else if (this.isShown()) this.modal.close(true);
    if (toast) this.util.showSuccess(toast);
  }

  private isShown(): boolean {
    return this.pages.shown()?.params === this.params;
  }
}
