import type { App } from '../http.ts';
import { beginDueChecklists } from '../jobs/checklist.ts';
import { signedIn } from '../session.ts';

/** The paths of requests that can change a list, its content or a default. */
const changesLists =
  /\/(task-lists|address-task-groups|text-notes|photo-notes|rooms|home-size|assign-default-address-task-list)(\/|$)/;

/** Keeps changes of a checklist away from jobs that have begun by the clock. */
export function keepBegunChecklists(app: App): void {
  app.on(['POST', 'PUT', 'DELETE'], '/api/v1/customer/*', (c, next) => {
    if (changesLists.test(c.req.path)) beginDueChecklists(c.var.store, signedIn(c).account.id);
    return next();
  });
}
