import type { AgentsProvider } from '~/ai/shared/agents-provider';
import type { BookingDraft } from '~/booking/shared/sending/booking-draft';
import type { SharedSubmission } from '~/booking/shared/sending/booking-submission';
import type { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import type { OnboardingFlow } from '~/onboarding/shared/onboarding-flow';

export const ENABLE_AUTOPILOT = 'go-live/enable-autopilot';

/** What each kind of action needs. Plain data, because it is kept among a page's values. */
export interface Payloads {
  'automatic-booking': {
    automaticBookingPayload: Parameters<GuestReservationsService['updateManyAddressAutomaticBooking']>[0];
  };
  /** If the draft replaces a job, that job is cancelled once the request is made. */
  'job-request': BookingDraft;
  'agent-enable': {
    agentKey: string;
    agentPayload: Parameters<AgentsProvider['updateAgentSettings']>[1];
    savedBefore: Parameters<AgentsProvider['updateAgentSettings']>[2];
    onboardingFlowName?: OnboardingFlow | null;
  };
  'workflow-publish': { versionId: number; workflowId: number };
  'workflow-enable': { workflowId: number };
}

/** Automated work that waits for a card. */
export type AutopilotPendingAction<Type extends keyof Payloads = keyof Payloads> = {
  [T in Type]: {
    type: T;
    payload: Payloads[T];
    /** The page after the action. By default, the action's kind decides. */
    successRoute?: string;
  };
}[Type];

export interface EnableAutopilotParams extends SharedSubmission {
  /** Whether the opener has left an action in `Handover`. */
  bringsAction?: boolean;
  /** The action, once taken from `Handover`. */
  pendingAction?: AutopilotPendingAction;
}
