import { inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { type OnboardingFlow, type StepName, needsProperty, stepAddress } from '../onboarding-flow';
import { OnboardingProvider } from '../onboarding-provider';

/** The goals of getting started, from which the steps are opened and to which they return. */
export const GOALS_PAGE = 'getting-started';

/** What the page that adds properties is opened with. */
export interface PropertyStepParams {
  /** The step that waits for a property, and follows. */
  redirectAfterProperty?: StepName;
}

/**
 * Where a step of getting started stands: in the right side panel, on a page of its own, or in the modal, which
 * provides one of these itself. A step moves on through it alone:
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
  /** Opens another step, from which one can come back. */
  abstract open(step: StepName, values?: PageValues): Promise<void>;

  /** The same for a step that is done: it gives way to the other one, which may be the one that it was opened from. */
  abstract goOn(step: StepName, values?: PageValues): Promise<void>;

  /**
   * After the step's own work is saved: marks the flow's steps as done, if it has one, and returns to the goals, or to
   * an `unfinished` step behind this one. Rejects while the marking fails. People who have left the step
   * meanwhile stay where they are.
   */
  abstract finish(flow: OnboardingFlow | null, toast?: string, unfinished?: StepName): Promise<void>;
}

/** The host of the step that calls it, where `inject()` works. */
export function stepHost(): StepHost {
  return inject(StepHost, { optional: true }) ?? new PageStepHost();
}

/** For the panel and for full pages. */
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
