import { z } from 'zod';
import { body, fail, id, text, type App } from '../http.ts';
import { applyChecklist, showRooms } from '../jobs/checklist.ts';
import { checklists } from '../records/checklist.ts';
import { jobToDos } from '../records/job-to-do.ts';
import { jobs } from '../records/job.ts';
import { find, resource } from '../resource.ts';
import { signedIn } from '../session.ts';

const base = '/api/v1/customer';

const corrections = z.object({
  to_dos: z.array(
    z.object({
      task_id: id,
      performance: z.enum(['performed', 'not_performed', '']).nullish(),
      job_task_options: z
        .array(z.object({ id, value: z.union([text, z.number(), z.array(text)]).nullish() }))
        .nullish(),
    }),
  ),
});

export default function (app: App): void {
  resource(app, `${base}/task-lists`, {
    kind: checklists,
    view: (list, session) => ({
      ...list,
      cards: undefined,
      address_ids: list.address_ids.filter((address_id) => session.sees({ address_id })),
    }),
    filters: { address_ids: (list, ids) => list.address_ids.some((id) => ids.includes(String(id))) },
  });

  app.put(`${base}/cleanings/assign-address-task-list-jobs`, async (c) => {
    const session = signedIn(c);
    const wish = await body(c, z.object({ job_ids: z.array(id), address_task_list_id: id.nullable() }));
    session.store.transaction(() => {
      for (const job of wish.job_ids) {
        const change = { job_id: find(session, jobs, job).id, checklist_id: wish.address_task_list_id };
        applyChecklist(c.var, session.account.id, change);
      }
    });
    return c.json(wish);
  });

  app.get(`${base}/cleanings/:id{[0-9]+}/rooms`, (c) => {
    const session = signedIn(c);
    return c.json(showRooms(session.store, session.account.id, find(session, jobs, c.req.param('id'))));
  });

  // What the customer says stands beside what the pro said, which stays.
  app.put(`${base}/cleanings/:id{[0-9]+}/to-dos`, async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const { to_dos } = await body(c, corrections);
    const job = find(session, jobs, c.req.param('id'));
    store.transaction(() => {
      for (const { task_id, performance, job_task_options } of to_dos) {
        const toDo = find(session, jobToDos, task_id);
        if (toDo.job_id !== job.id) fail(422, 'This to-do is not part of this job.');
        for (const { id, value } of job_task_options ?? []) {
          const field =
            toDo.options.find((field) => field.id === id) ?? fail(422, 'This field does not exist.');
          field.customer_value = Array.isArray(value) ? JSON.stringify(value) : String(value ?? '') || null;
        }
        store.update(jobToDos, account.id, toDo.id, {
          customer_performance: performance || null,
          options: toDo.options,
        });
      }
    });
    return c.json(showRooms(store, account.id, job));
  });
}
