import type { IntegrationSrcType } from '../reservation-source';

export interface AddIntegrationParams {
  /** The entry to connect. */
  reservationSrcType: IntegrationSrcType;
  isUpdatingIntegration?: boolean;
  /** The source that needs new details. */
  integrationId?: number;
  /** If set, the success page leads to the goals of getting started. */
  cameFromGoals?: boolean;
}
