import { environment } from '../environment/environment';

/** The experiments and their keys in production. Test deployments add "-sandbox". */
export const FeatureFlagKeys = {
  RESIDENTIAL_BOOKING_VIEW: 'residential-booking-view',
  GUEST_MODE_LANDING_PAGE: 'guest-mode-landing-page',
  STAR_RATING_FILTER: 'star-rating-filter',
  PERCENT_CHANCE_ACCEPTANCE: 'percent-chance-acceptance',
  SELECT_CATEGORY_DESIGN: 'select-category-design',
  APP_THEME: 'app-theme',
} as const;

export type FeatureFlag = keyof typeof FeatureFlagKeys;

/** The key under which this deployment asks for an experiment. */
export function featureFlagKey(flag: FeatureFlag): string {
  const deployment = environment.environment;
  // The landing page's flag has a twin in one test deployment only.
  const hasTwin =
    flag === 'GUEST_MODE_LANDING_PAGE' ? deployment === 'sandbox3' : deployment !== 'production';
  return hasTwin ? `${FeatureFlagKeys[flag]}-sandbox` : FeatureFlagKeys[flag];
}
