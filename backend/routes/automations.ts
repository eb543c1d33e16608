import { z } from 'zod';
import { body, fail, id, type App } from '../http.ts';
import { now } from '../jobs/times.ts';
import { workflows, workflowTemplates } from '../records/workflow.ts';
import { find, resource, sendList } from '../resource.ts';
import { signedIn, signedInAsAdmin } from '../session.ts';

const path = '/api/v1/customer/workflows';

export default function (app: App): void {
  resource(app, path, { kind: workflows });

  app.get('/api/v1/customer/workflow-templates', (c) => sendList(c, signedIn(c), workflowTemplates));

  app.post(`${path}/create-from-workflow-template`, async (c) => {
    const { store, account } = signedInAsAdmin(c);
    const { workflow_template_id } = await body(c, z.object({ workflow_template_id: id }));
    const { name, description } =
      workflowTemplates.find(({ id }) => id === workflow_template_id) ??
      fail(422, 'This template does not exist.');
    const workflow = { name, description, tags: [], paused_at: null, workflow_template_id };
    return c.json(store.create(workflows, account.id, workflow));
  });

  for (const action of ['pause', 'unpause']) {
    app.post(`${path}/:id{[0-9]+}/${action}`, (c) => {
      const session = signedInAsAdmin(c);
      const workflow = find(session, workflows, c.req.param('id'));
      const paused_at = action === 'pause' ? (workflow.paused_at ?? now()) : null;
      return c.json(session.store.update(workflows, session.account.id, workflow.id, { paused_at }));
    });
  }
}
