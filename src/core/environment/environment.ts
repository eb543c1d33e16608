import { DEFAULT_SETTINGS, type Settings } from './settings';

/** Written into the code by `npm run build`. The bare compiler and unit tests go without. */
declare const VESK_SETTINGS: Partial<Settings> | undefined;

const settings: Settings = {
  ...DEFAULT_SETTINGS,
  ...(typeof VESK_SETTINGS === 'undefined' ? undefined : VESK_SETTINGS),
};
const ownOrigin = `${location.origin}/`;

/** The settings of this deployment. Without any, the application runs on the back end that serves it. */
export const environment: Readonly<Settings> = {
  ...settings,
  api_url: settings.api_url || ownOrigin,
  api_secure: settings.api_secure || settings.api_url || ownOrigin,
  customer_portal: settings.customer_portal || ownOrigin,
};
