import { environment } from './environment';

/** An article's address; empty if the deployment has no help centre. */
export const helpArticle = (path: string): string =>
  environment.help_center && `${environment.help_center}${path}`;
