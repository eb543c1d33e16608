/*
 * Serves the customer's endpoints for checklists: keeping them, making one the default of a
 * property, and putting them on jobs. A handler takes the session first, then parses the body if
 * there is one, and looks records up through `find` under that session before it passes them to
 * the helpers that write. `find` gives a record or doesn't return, so its result is used without a
 * null check. Handlers that write in a loop do so in one transaction. Answers that show a
 * checklist share one view, `shown`.
 */
import { z } from 'zod';
import type { AppliedJob } from '../../src/models/to-do-list.ts';
import { addList, copyList, removeList } from '../checklists/cards.ts';
import { defaultKey, readKey, serveCleanings, setDefault } from '../checklists/defaults.ts';
import { furnish } from '../checklists/home.ts';
import { propertiesOf, showList } from '../checklists/views.ts';
import { body, fail, given, id, optionalText, text, type App, requiredName } from '../http.ts';
import { correctCount } from '../inventory/stock.ts';
import { applyChecklist, checklistOf, showRooms, usableLists } from '../jobs/checklist.ts';
import { addresses } from '../records/address.ts';
import { bookingOf } from '../records/booking.ts';
import { checklists, inspectionStates, type Checklist } from '../records/checklist.ts';
import { jobToDos } from '../records/job-to-do.ts';
import { isToCome, jobs, timeJobs } from '../records/job.ts';
import { MOST_FLOORS } from '../records/room.ts';
import { find, resource, send, type Shown } from '../resource.ts';
import { signedIn } from '../session.ts';

const base = '/api/v1/customer';
const one = `${base}/task-lists/:id{[0-9]+}`;
const property = `${base}/addresses/:property{[0-9]+}`;

/**
 * Creation uses these rules as they stand. The update uses them through `partial()`, so a request
 * may then name just the fields it changes.
 */
const listFields = z.object({
  title: requiredName('Please enter the name of the list.'),
  description: optionalText,
  before_after_photos_state: given(z.enum(inspectionStates, 'This kind of inspection does not exist.')),
});

/**
 * Beds must be whole and may be 0, baths may be a fraction such as 1.5, and there must be at least
 * one floor.
 */
const homeSize = z.object({
  address_id: id,
  address_instructions: z.object({
    beds: z.number().int().min(0).max(50),
    baths: z.number().min(0).max(50),
    floors_amount: z.number().int().min(1).max(MOST_FLOORS),
  }),
});

/**
 * A field's value may be a text, a number or a list of texts. Null or a missing value is allowed
 * too, and stands for an empty correction.
 */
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
  const shown: Shown<Checklist> = {
    view: showList,
    filters: {
      // The ids wished for are compared as text, so a numeric id is turned into a string first: 7
      // would not match '7'. One shared property is enough, and a list without properties matches
      // no id.
      address_ids: (list, ids, session) => propertiesOf(list, session).some((id) => ids.includes(String(id))),
    },
    // Newest first by id: 12 comes before 7.
    order: (a, b) => b.id - a.id,
  };
  resource(app, `${base}/task-lists`, { kind: checklists, ...shown });

  app.post(`${base}/task-lists`, async (c) => {
    const session = signedIn(c);
    const { title, description, before_after_photos_state } = await body(c, listFields);
    const list = addList(session.store, session.account.id, {
      title,
      description: description ?? null,
      before_after_photos_state: before_after_photos_state ?? 'inactive',
    });
    // Answers with what `serveCleanings` returns, not with `list`, so that result must be the
    // checklist to show.
    return send(c, session, serveCleanings(session.store, session.account.id, list), shown);
  });

  app.put(one, async (c) => {
    const session = signedIn(c);
    const change = await body(c, listFields.partial());
    const list = find(session, checklists, c.req.param('id'));
    // If the update returns nothing, the answer falls back to the checklist as it was found.
    return send(
      c,
      session,
      session.store.update(checklists, session.account.id, list.id, change) ?? list,
      shown,
    );
  });

  app.delete(one, (c) => {
    const session = signedIn(c);
    removeList(session.store, session.account.id, find(session, checklists, c.req.param('id')));
    return c.body(null, 204);
  });

  app.put(`${one}/settings`, async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const setting = z.object({ key: text, value: z.boolean() });
    const { settings } = await body(c, z.object({ settings: z.array(setting) }));
    const { id } = find(session, checklists, c.req.param('id'));
    // Saves the settings together: if the third of three keys fails, the first two are not kept
    // either.
    store.transaction(() => {
      for (const { key, value } of settings) {
        // This key is a field of the checklist itself. Other keys name a default, and `readKey`
        // turns them into something the session can be asked about before `setDefault` writes.
        if (key === 'block_complete_on_missing_fields')
          store.update(checklists, account.id, id, { [key]: value });
        else if (session.sees(readKey(key))) setDefault(store, account.id, id, key, value);
        else fail(422, 'This property does not exist any more.');
      }
    });
    // Looks the checklist up again, because the transaction may have changed it since the first
    // `find`.
    return send(c, session, find(session, checklists, id), shown);
  });

  app.put(`${property}/assign-default-address-task-list`, async (c) => {
    const session = signedIn(c);
    const wish = await body(c, z.object({ address_task_list_id: id }));
    // The key is built from the id of the property found, not from the raw parameter, so a
    // property that this session can't find never gets a default.
    const key = defaultKey({ address_id: find(session, addresses, c.req.param('property')).id });
    setDefault(
      session.store,
      session.account.id,
      find(session, checklists, wish.address_task_list_id).id,
      key,
    );
    return c.json({});
  });

  app.post(`${property}/task-lists/:id{[0-9]+}/copy-task-list`, async (c) => {
    const session = signedIn(c);
    const { target_address_id } = await body(c, z.object({ target_address_id: id }));
    // Called just for its check: the request stops here if the session can't find the property in
    // the path. The copy itself depends on the list and the target.
    find(session, addresses, c.req.param('property'));
    const list = find(session, checklists, c.req.param('id'));
    const target = find(session, addresses, target_address_id);
    return send(c, session, copyList(session.store, session.account.id, list, target.id), shown);
  });

  app.post(`${base}/signup/steps/home-size`, async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const { address_id, address_instructions: size } = await body(c, homeSize);
    const list = furnish(store, account.id, find(session, addresses, address_id), size);
    return send(c, session, serveCleanings(store, account.id, list), shown);
  });

  app.get(`${one}/applied-jobs`, (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const list = find(session, checklists, c.req.param('id'));
    // Worked out once, before the filter, as it is the same for each job.
    const lists = usableLists(store, account.id);
    // Asks `checklistOf` which checklist a job ends up with, given its booking and the usable
    // lists, instead of comparing an id stored on the job. A job without a checklist gives
    // undefined, which equals no id and so drops out.
    const applied = timeJobs(session, session.list(jobs)).filter(
      (job) => isToCome(job) && checklistOf(job, bookingOf(store, account.id, job), lists)?.id === list.id,
    );
    return c.json(applied.map(({ id, date }): AppliedJob => ({ id, date })));
  });

  app.put(`${base}/cleanings/assign-address-task-list-jobs`, async (c) => {
    const session = signedIn(c);
    const wish = await body(c, z.object({ job_ids: z.array(id), address_task_list_id: id.nullable() }));
    session.store.transaction(() => {
      const list = wish.address_task_list_id;
      // Null skips this check and is passed on as the `checklist_id` of each job. An id must
      // belong to a checklist that the session can get.
      if (list && !session.get(checklists, list)) fail(422, 'This checklist does not exist any more.');
      for (const job of wish.job_ids) {
        // A job that can't be found ends the whole transaction, so the jobs before it in the
        // request keep the checklist they had.
        const change = { job_id: find(session, jobs, job).id, checklist_id: list };
        applyChecklist(c.var, session.account.id, change);
      }
    });
    return c.json(wish);
  });

  app.get(`${base}/cleanings/:id{[0-9]+}/rooms`, (c) => {
    const session = signedIn(c);
    return c.json(showRooms(session.store, session.account.id, find(session, jobs, c.req.param('id'))));
  });

  // The customer's corrections are stored beside the pro's answers, which stay.
  app.put(`${base}/cleanings/:id{[0-9]+}/to-dos`, async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const { to_dos } = await body(c, corrections);
    const job = find(session, jobs, c.req.param('id'));
    store.transaction(() => {
      for (const { task_id, performance, job_task_options } of to_dos) {
        const toDo = find(session, jobToDos, task_id);
        // `find` accepts to-dos of other jobs that the session may see, so the job in the path has
        // to be compared as well.
        if (toDo.job_id !== job.id) fail(422, 'This to-do is not part of this job.');
        for (const { id, value } of job_task_options ?? []) {
          const field =
            toDo.options.find((field) => field.id === id) ?? fail(422, 'This field does not exist.');
          // Gives every kind of value one text form: ['a', 'b'] becomes '["a","b"]', 3 becomes
          // '3', and null or a missing value becomes ''.
          const text = Array.isArray(value) ? JSON.stringify(value) : String(value ?? '');
          // A deleted property has no stock to correct.
          if (field.name === 'Take Inventory' && session.sees(job)) {
            // Must run before `customer_value` is overwritten below. If the pro answered '4' and
            // the customer has already corrected it to '6', a new '5' is passed on as before '6',
            // after '5'. Without the earlier correction, before is '4'.
            const correction = { before: field.customer_value || field.value, after: text };
            correctCount(c.var, account.id, toDo, correction, session.user.first_name);
          }
          // An empty correction clears the pro's answer. If the pro gave no answer, it means nothing.
          field.customer_value = text || (field.value || field.json_value ? '' : null);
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
