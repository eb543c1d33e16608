import { translate } from '~/core/translation/translation-service';
import type { Address } from '~/models/address';
import { stepAddress } from '~/onboarding/shared/onboarding-flow';
import type { SuccessPageParams } from '~/shell/success/success-page-params';

// The texts of the success page after each way to connect.

const toCatalogue = { buttonText: 'Ok', buttonRoute: 'integrations/all' };

export const CONCIERGE_RESULT: SuccessPageParams = {
  header: 'Concierge Integration Syncing',
  body: 'Our Concierge will log into your systems to get the data you want and reach out with any questions.',
  ...toCatalogue,
};

export const CONCIERGE_REQUEST_RESULTS = {
  requested: {
    header: 'Integration Requested',
    body: 'Our Concierge will reach out in the next 1-2 business days.',
    ...toCatalogue,
  },
  'already requested': {
    header: 'Integration Already Requested',
    body: 'Our Concierge will reach out in the next 1-2 business days from when you requested this integration. Thank you for your patience.',
    ...toCatalogue,
  },
};

export function syncingResult(name: string, warning = ''): SuccessPageParams {
  const body = translate(
    'It can take up to 15 minutes for the first sync. You can view all your synced guest reservations in the "Schedule" section.',
  );
  return {
    header: translate('{name} Integration Syncing', { name: name || translate('Integration') }),
    body: `${body} ${warning}`,
    ...toCatalogue,
  };
}

/** The step for auto-schedule, if some properties have it and others, perhaps new ones, have not. */
export function stepAfterSync(properties: readonly Address[]): string | undefined {
  const isOn = ({ address_automatic_booking_setting: setting }: Address) =>
    !!setting?.automatic_booking_enabled;
  return properties.some(isOn) && !properties.every(isOn) ? stepAddress('enableAutomaticBooking') : undefined;
}

export function signInResult(name: string, domain: string, warning: string): SuccessPageParams {
  return {
    icon: 'open',
    header: translate('Adding {name} Integration', { name }),
    body: `${translate('Please complete the steps at {domain} to finish integrating.', { domain })} ${warning}`,
    ...toCatalogue,
  };
}
