import { environment } from '~/core/environment/environment';

/** The link to pass on, without "https://": to a past job's report, or to a coming job in the pros' web app. */
export function buildJobLink(uuid: string, isPastJobLink: boolean): string {
  return isPastJobLink
    ? `${hostOf(environment.web_site)}/past-shared-job/${uuid}`
    : `${hostOf(environment.pros_app_url)}/#/job/${uuid}`;
}

/** The link to a checklist in the pros' web app, without "https://". */
export const buildChecklistLink = (uuid: string): string =>
  `${hostOf(environment.pros_app_url)}/#/checklist/${uuid}`;

function hostOf(site: string): string {
  return site.replace(/^https?:\/\/|\/+$/g, '') || location.host;
}

/** The address of a pro's public page. The pro chooses the suffix, so it is limited to a path of that site. */
export function proHomepage(site: string, suffix: string | null | undefined): string | null {
  const segments = (suffix ?? '').split('/').filter((segment) => !/^\.{0,2}$/.test(segment));
  if (!site || !segments.length) return null;
  return [site.replace(/\/+$/, ''), ...segments.map(encodeURIComponent)].join('/');
}
