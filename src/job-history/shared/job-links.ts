import { environment } from '~/core/environment/environment';

/** The link that is handed out, without a scheme: a past job's report, or a coming job in the pros' web app. */
export function buildJobLink(uuid: string, isPastJobLink: boolean): string {
  return isPastJobLink
    ? `${hostOf(environment.web_site)}/past-shared-job/${uuid}`
    : `${hostOf(environment.pros_app_url)}/#/job/${uuid}`;
}

/** The link to a checklist in the pros' web app, without a scheme. */
export const buildChecklistLink = (uuid: string): string =>
  `${hostOf(environment.pros_app_url)}/#/checklist/${uuid}`;

function hostOf(site: string): string {
  return site.replace(/^https?:\/\/|\/+$/g, '') || location.host;
}

/** A pro's public page. The pro chooses the suffix, which therefore can only name a path under the site. */
export function proHomepage(site: string, suffix: string | null | undefined): string | null {
  const segments = (suffix ?? '').split('/').filter((segment) => !/^\.{0,2}$/.test(segment));
  if (!site || !segments.length) return null;
  return [site.replace(/\/+$/, ''), ...segments.map(encodeURIComponent)].join('/');
}
