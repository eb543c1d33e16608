import type { App } from '../http.ts';
import { beginDueChecklists } from '../jobs/checklist.ts';
import { signedIn } from '../session.ts';

/** The addresses through which a list, its content or a default can change. */
const changesLists =
  /\/(task-lists|address-task-groups|text-notes|photo-notes|rooms|home-size|assign-default-address-task-list)(\/|$)/;

/** Sees to it that no change of a checklist reaches a job that has begun by the clock. */
export function keepBegunChecklists(app: App): void {
  app.on(['POST', 'PUT', 'DELETE'], '/api/v1/customer/*', (c, next) => {
    if (changesLists.test(c.req.path)) beginDueChecklists(c.var.store, signedIn(c).account.id);
    return next();
  });
}
