import { DEFAULT_SETTINGS, type Settings } from './settings';

/** Written into the code by `npm run build`. Missing in unit tests and with the bare compiler. */
declare const VESK_SETTINGS: Partial<Settings> | undefined;

const settings: Settings = {
  ...DEFAULT_SETTINGS,
  ...(typeof VESK_SETTINGS === 'undefined' ? undefined : VESK_SETTINGS),
};
const ownOrigin = `${location.origin}/`;
const apiUrl = settings.api_url || ownOrigin;
const webSite = settings.web_site.replace(/\/$/, '');
const [, bucketFolder] = settings.aws_s3_bucket.split('/');

/** The settings of this deployment. Without settings, the application uses the back end that serves it. */
export const environment: Readonly<Settings> = {
  ...settings,
  api_url: apiUrl,
  api_secure: settings.api_secure || apiUrl,
  customer_portal: settings.customer_portal || ownOrigin,
  live_service_url: settings.live_service_url || (settings.api_url ? '' : `${ownOrigin}local/live`),
  // Paths are joined to these two addresses. The deployment may have written them with or without a final "/".
  web_site: webSite,
  help_center: settings.help_center && settings.help_center.replace(/\/?$/, '/'),
  terms_url: settings.terms_url || (webSite && `${webSite}/terms`),
  aws_s3_bucket_url: settings.aws_s3_bucket_url || `${apiUrl}storage/${bucketFolder}/`,
};
