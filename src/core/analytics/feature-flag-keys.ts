import { environment } from '../environment/environment';

/** The experiments, by their keys in production. Deployments for trying out have their own twins. */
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
  // The landing page has a twin in one sandbox only.
  const hasTwin =
    flag === 'GUEST_MODE_LANDING_PAGE' ? deployment === 'sandbox3' : deployment !== 'production';
  return hasTwin ? `${FeatureFlagKeys[flag]}-sandbox` : FeatureFlagKeys[flag];
}
