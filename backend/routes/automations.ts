/*
 * Offers workflows to the customer's application: the building blocks to choose from, the
 * workflows themselves, and the path from a draft to a published version. Reading takes a sign-in,
 * while the routes here that create, change, pause or publish ask for an admin. Each of these
 * finds its record through the session first, leaves the rules for versions to `versions.ts`, and
 * answers with the same view that reading gives. A draft is saved as a whole, with its trigger and
 * all its actions, and is published by a separate call.
 */
import { z } from 'zod';
import type { Workflow as ShownWorkflow } from '../../src/automations/shared/workflow.ts';
import { now } from '../clock.ts';
import { body, fail, id, optionalText, text, type App, type Call, requiredName } from '../http.ts';
import { query } from '../query.ts';
import {
  workflowRuns,
  workflows,
  workflowVersions,
  type Workflow,
  type WorkflowVersion,
} from '../records/workflow.ts';
import { find, resource, send, sendList, type Shown } from '../resource.ts';
import { signedIn, signedInAsAdmin, type Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { actionTypes } from '../workflows/actions.ts';
import type { Chosen } from '../workflows/step-type.ts';
import { copyTemplate, templates } from '../workflows/templates.ts';
import { triggerTypes } from '../workflows/triggers.ts';
import {
  actionType,
  createWorkflow,
  draftVersion,
  publish,
  publishedVersion,
  removeWorkflow,
  saveDraft,
  start,
  triggerType,
} from '../workflows/versions.ts';
import {
  showInputData,
  showRun,
  showTemplate,
  showType,
  showVersion,
  showWorkflow,
} from '../workflows/views.ts';

const api = '/api/v1/customer';
const one = `${api}/workflows/:id{[0-9]+}` as const;

/**
 * Shared by creating and updating. The defaults also apply to an update, so a request without
 * `tags` writes an empty list and doesn't keep the former tags.
 */
const fields = z.object({
  name: requiredName('Please enter a title.'),
  description: text.default(''),
  tags: z.array(text).default([]),
});

const draftStep = z.object({
  id,
  step_id: id.max(1_000_000_000).nullish(),
  name: optionalText,
  description: optionalText,
  input_values: z.record(z.string(), z.unknown()).nullish(),
});

/**
 * The actions may be left out or null if a workflow has only its trigger so far; the route turns
 * both into an empty list.
 */
const draft = z.object({
  workflow_id: id,
  trigger_data: draftStep,
  actions_data: z.array(draftStep).max(100, 'A workflow can have up to 100 actions.').nullish(),
});

/**
 * Gives null for a missing version because JSON would drop an undefined field.
 */
const shownOrNull = (version: Stored<WorkflowVersion> | undefined, session: Session) =>
  version ? showVersion(version, session) : null;

/**
 * Used by the shared resource routes and by `sendWorkflow`, so a workflow has the same form
 * wherever it is sent. The versions and the latest run aren't fields of the stored workflow but
 * are looked up by these functions.
 */
const shown: Shown<Workflow> = {
  view: showWorkflow,
  includes: {
    published_version: (workflow, session): ShownWorkflow['published_version'] =>
      shownOrNull(publishedVersion(session.store, session.account.id, workflow), session),
    draft_version: (workflow, session): ShownWorkflow['draft_version'] =>
      shownOrNull(draftVersion(session.store, session.account.id, workflow), session),
    latest_run: ({ id }, session): ShownWorkflow['latest_run'] => {
      // Takes the last match, so this relies on the list giving older runs first. A workflow that
      // has never run gets null.
      const run = session.list(workflowRuns).findLast(({ workflow_id }) => workflow_id === id);
      return run ? showRun(run) : null;
    },
  },
};

/**
 * Finds the workflow again by its id and doesn't send the object it was given, so the answer shows
 * what is stored after the route's change.
 */
const sendWorkflow = (c: Call, session: Session, { id }: { id: number }) =>
  send(c, session, find(session, workflows, id), shown);

/** The `workflow_step_input_values[…]` of the query. */
const chosenIn = (c: Call): Chosen =>
  Object.fromEntries(
    Object.entries(c.req.query()).flatMap(([name, value]) => {
      // `workflow_step_input_values[job_id]=5` becomes `{ job_id: '5' }`. The pattern covers the
      // whole name and allows only letters, digits and underscores in the brackets; other
      // parameters, such as the step's id and type, are left out. Values stay texts.
      const key = /^workflow_step_input_values\[(\w+)\]$/.exec(name)?.[1];
      return key ? [[key, value]] : [];
    }),
  );

export default function (app: App): void {
  app.get(`${api}/workflow-triggers`, (c) => sendList(c, signedIn(c), triggerTypes, { view: showType }));
  app.get(`${api}/workflow-actions`, (c) => sendList(c, signedIn(c), actionTypes, { view: showType }));
  app.get(`${api}/workflow-templates`, (c) => sendList(c, signedIn(c), templates, { view: showTemplate }));

  app.get(`${api}/workflow-inputs-data`, (c) => {
    const session = signedIn(c);
    const wish = query(
      c,
      z.object({ workflow_step_id: id, workflow_step_type: z.enum(['Trigger', 'Action']) }),
    );
    // The id alone doesn't tell a trigger from an action, so the type in the query picks the
    // lookup.
    const typeOf = wish.workflow_step_type === 'Trigger' ? triggerType : actionType;
    return c.json(showInputData(typeOf(wish.workflow_step_id), session, chosenIn(c)));
  });

  resource(app, `${api}/workflows`, { kind: workflows, ...shown });

  app.post(`${api}/workflows`, async (c) => {
    const session = signedInAsAdmin(c);
    // The body is checked before `createWorkflow` is called, so a request without a valid title
    // creates nothing.
    return sendWorkflow(c, session, createWorkflow(session.store, session.account.id, await body(c, fields)));
  });

  app.post(`${api}/workflows/create-from-workflow-template`, async (c) => {
    const session = signedInAsAdmin(c);
    const { workflow_template_id } = await body(c, z.object({ workflow_template_id: id }));
    // A 422 and not a 404, since the unknown id comes from the body and the address itself exists.
    const template =
      templates.find(({ id }) => id === workflow_template_id) ?? fail(422, 'This template does not exist.');
    return sendWorkflow(c, session, copyTemplate(session.store, session.user, template));
  });

  app.put(one, async (c) => {
    const session = signedInAsAdmin(c);
    const change = await body(c, fields);
    const workflow = find(session, workflows, c.req.param('id'));
    session.store.update(workflows, session.account.id, workflow.id, change);
    return sendWorkflow(c, session, workflow);
  });

  app.delete(one, (c) => {
    const session = signedInAsAdmin(c);
    removeWorkflow(session.store, session.account.id, find(session, workflows, c.req.param('id')).id);
    return c.body(null, 204);
  });

  app.post(`${one}/pause`, (c) => {
    const session = signedInAsAdmin(c);
    const workflow = find(session, workflows, c.req.param('id'));
    // Pausing a paused workflow keeps the time of the first pause, so repeating the call changes
    // nothing.
    session.store.update(workflows, session.account.id, workflow.id, {
      paused_at: workflow.paused_at ?? now(),
    });
    return sendWorkflow(c, session, workflow);
  });

  app.post(`${one}/unpause`, (c) => {
    const session = signedInAsAdmin(c);
    const workflow = find(session, workflows, c.req.param('id'));
    // Doesn't just clear `paused_at`: `start` is responsible for what has to hold before a
    // workflow runs again.
    start(session.store, session.account.id, workflow);
    return sendWorkflow(c, session, workflow);
  });

  app.post(`${api}/workflow-versions/save-draft`, async (c) => {
    const session = signedInAsAdmin(c);
    const { workflow_id, trigger_data: trigger, actions_data } = await body(c, draft);
    const workflow = find(session, workflows, workflow_id);
    // From here on, a draft has a list of actions, even if the request sent null or nothing.
    const steps = { trigger, actions: actions_data ?? [] };
    return c.json(showVersion(saveDraft(session.store, session.account.id, workflow, steps), session));
  });

  app.post(`${api}/workflow-versions/:id{[0-9]+}/publish`, (c) => {
    const session = signedInAsAdmin(c);
    const version = find(session, workflowVersions, c.req.param('id'));
    publish(session.store, session.account.id, version);
    return c.json(showVersion(version, session));
  });
}
