import { environment } from './environment';

/** The address of an article of the help centre; empty if the deployment has no help centre. */
export const helpArticle = (path: string): string =>
  environment.help_center && `${environment.help_center}${path}`;
