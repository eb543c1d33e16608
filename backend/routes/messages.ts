import type { App } from '../http.ts';
import { notifications, smartNumbers } from '../records/notification.ts';
import { find, resource, sendList } from '../resource.ts';
import { signedIn } from '../session.ts';

export default function (app: App): void {
  const path = '/api/v1/customer/notifications';
  resource(app, path, { kind: notifications, order: (a, b) => b.created_at.localeCompare(a.created_at) });

  app.post(`${path}/:id{[0-9]+}/mark-as-read`, (c) => {
    const session = signedIn(c);
    const { id } = find(session, notifications, c.req.param('id'));
    session.store.update(notifications, session.account.id, id, { is_read: true });
    return c.json({});
  });

  app.post(`${path}/mark-all-as-read`, (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    store.transaction(() => {
      for (const { id } of session.list(notifications)) {
        store.update(notifications, account.id, id, { is_read: true });
      }
    });
    return c.json({});
  });

  app.get('/api/v1/customer/shared-inbox/list-proxy-numbers', (c) => {
    const session = signedIn(c);
    return sendList(c, session, session.list(smartNumbers));
  });
}
