import type { IntegrationSrcType } from '../reservation-source';

export interface AddIntegrationParams {
  /** The entry to connect. */
  reservationSrcType: IntegrationSrcType;
  isUpdatingIntegration?: boolean;
  /** The source that needs new details. */
  integrationId?: number;
  /** It leads on to the goals of getting started. */
  cameFromGoals?: boolean;
}
