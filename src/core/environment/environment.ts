/** Deployment settings. Without any, the application runs on the back end that serves it. */
export interface Environment {
  production: boolean;
  environment: string;
  loggly_tag: string;
  /** Base of every relative REST path; ends in "/". */
  api_url: string;
  api_secure: string;
  sentry_dsn: string;
}

export const environment: Environment = {
  production: false,
  environment: 'local',
  loggly_tag: 'local',
  api_url: `${location.origin}/`,
  api_secure: `${location.origin}/`,
  sentry_dsn: '',
};
