import { inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { type OnboardingFlow, type StepName, needsProperty, stepAddress } from '../onboarding-flow';
import { OnboardingProvider } from '../onboarding-provider';

/** The page with the goals of getting started. It opens the steps, and they return to it. */
export const GOALS_PAGE = 'getting-started';

/** The parameters of the page that adds properties. */
export interface PropertyStepParams {
  /** The step that waits for a property. It follows this page. */
  redirectAfterProperty?: StepName;
}

/**
 * The surroundings of a step of getting started: the right side panel, a page of its own, or the modal, which provides
 * its own host. A step uses only this to move on:
 *
 *     private readonly host = stepHost();
 *     private readonly steps = new Steps();
 *
 *     protected readonly save = pressAction(async () => {
 *       await this.steps.run('pros', () => this.pros.createManyPros(pros));
 *       await this.host.finish('addPros', 'Pros added successfully');
 *     });
 */
export abstract class StepHost {
  /** Opens another step, from which people can come back. */
  abstract open(step: StepName, values?: PageValues): Promise<void>;

  /** Like `open`, but replaces the calling step, which is done. Goes back if `step` has opened the calling step. */
  abstract goOn(step: StepName, values?: PageValues): Promise<void>;

  /**
   * Call this once the step has saved its work. Marks the flow's steps as done, then returns to the goals (the modal
   * closes instead), or to an `unfinished` step behind this one. Rejects if marking fails. People who have left the
   * step meanwhile stay where they are.
   */
  abstract finish(flow: OnboardingFlow | null, toast?: string, unfinished?: StepName): Promise<void>;
}

/** The host of the calling step. Call it where `inject()` works. */
export function stepHost(): StepHost {
  return inject(StepHost, { optional: true }) ?? new PageStepHost();
}

/** The host of steps in the panel and on full pages. */
class PageStepHost implements StepHost {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly client = inject(ClientService);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly util = inject(UtilService);

  async open(step: StepName, values: PageValues = {}): Promise<void> {
    const waits = needsProperty(step) && !(await this.client.getAddresses()).length;
    if (waits) await this.panel.navigateTo(stepAddress('property'), { redirectAfterProperty: step });
    else await this.panel.navigateTo(stepAddress(step), values);
  }

  async goOn(step: StepName, values: PageValues = {}): Promise<void> {
    await this.panel.returnTo(this.params, stepAddress(step), values);
  }

  async finish(flow: OnboardingFlow | null, toast?: string, unfinished?: StepName): Promise<void> {
    if (flow) await this.onboarding.completeSteps(flow);
    await this.panel.returnTo(this.params, unfinished ? stepAddress(unfinished) : GOALS_PAGE);
    if (toast) this.util.showSuccess(toast);
  }
}
