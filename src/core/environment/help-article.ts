import { environment } from './environment';

/** The address of an article of the help centre; empty where the deployment has none. */
export const helpArticle = (path: string): string =>
  environment.help_center && `${environment.help_center}${path}`;
