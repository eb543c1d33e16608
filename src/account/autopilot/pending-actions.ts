import { inject } from '@angular/core';
import { AgentsProvider } from '~/ai/shared/agents-provider';
import { WorkflowsProvider } from '~/automations/shared/workflows-provider';
import { BookingSubmission } from '~/booking/shared/sending/booking-submission';
import { Steps } from '~/core/data/steps';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import type { AutopilotPendingAction, Payloads } from '../shared/autopilot/pending-action';

/** The message after an action, and the page that follows. */
export interface Ending {
  successMessage: string;
  /** Without a route, the page that asked for the action gets the result, and ends as usual. */
  successRoute?: string;
}

type Kinds = { [T in keyof Payloads]: Ending & { run: (payload: Payloads[T]) => Promise<unknown> } };

/**
 * Carries out actions that have waited for a card. After a failure, the next try goes on from the failed step. Each
 * page makes its own instance, where `inject()` works.
 */
export class PendingActions {
  private readonly reservations = inject(GuestReservationsService);
  private readonly agents = inject(AgentsProvider);
  private readonly workflows = inject(WorkflowsProvider);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly steps = new Steps();
  readonly booking = new BookingSubmission();

  private readonly kinds: Kinds = {
    'automatic-booking': {
      successMessage: 'Card saved and automatic booking settings saved',
      successRoute: 'automations/summary',
      run: async ({ automaticBookingPayload }) => {
        await this.reservations.updateManyAddressAutomaticBooking(automaticBookingPayload);
        void this.onboarding.markGoalAsCompleted('enableAutomaticBooking');
      },
    },
    'job-request': {
      successMessage: 'Card saved and job request sent',
      run: (draft) => this.booking.send(draft),
    },
    'agent-enable': {
      successMessage: 'Card saved and agent enabled',
      successRoute: 'overview',
      run: async ({ agentKey, agentPayload, savedBefore, onboardingFlowName }) => {
        await this.agents.updateAgentSettings(agentKey, { ...agentPayload, enabled: true }, savedBefore);
        if (onboardingFlowName) void this.onboarding.markGoalAsCompleted(onboardingFlowName);
      },
    },
    'workflow-publish': {
      successMessage: 'Card saved and workflow enabled',
      successRoute: 'automations/summary',
      run: async ({ versionId, workflowId }) => {
        await this.steps.run('publish', () => this.workflows.publishWorkflow(versionId));
        await this.workflows.unpauseWorkflow(workflowId);
      },
    },
    'workflow-enable': {
      successMessage: 'Card saved and workflow enabled',
      successRoute: 'automations/summary',
      run: ({ workflowId }) => this.workflows.unpauseWorkflow(workflowId),
    },
  };

  /** False for an action that another version has left in the browser's history. */
  knows({ type }: AutopilotPendingAction): boolean {
    return Object.hasOwn(this.kinds, type);
  }

  async executePendingAction<T extends keyof Payloads>(action: AutopilotPendingAction<T>): Promise<Ending> {
    const kind = this.kinds[action.type];
    await kind.run(action.payload);
    return { ...kind, successRoute: action.successRoute ?? kind.successRoute };
  }
}
