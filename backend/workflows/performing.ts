import type { DateTime } from 'luxon';
import { z } from 'zod';
import { openItem } from '../concierge/tickets.ts';
import { fail, type BackEnd } from '../http.ts';
import { isoDate } from '../jobs/times.ts';
import { addTask } from '../maintenance/tasks.ts';
import { sendMail } from '../outside/mails.ts';
import { sendToPartner } from '../outside/partner-system.ts';
import { addresses } from '../records/address.ts';
import { issueReportTypes, urgencies } from '../records/issue-report.ts';
import { sources } from '../records/source.ts';
import type { InputValues, Workflow } from '../records/workflow.ts';
import { actions } from './actions.ts';
import { isWholeNumber, type StepType } from './step-type.ts';
import { asText, parseJson } from './texts.ts';

interface Setting {
  backEnd: BackEnd;
  account: number;
  workflow: Workflow;
  /** The property of the event that started the run. */
  address_id: number | null;
  now: DateTime;
}

/** Carries out an action with its filled-in values. Returns the outputs. */
export type Perform = (type: StepType, values: InputValues, setting: Setting) => unknown;

const oneLine = (value: unknown) => asText(value).replace(/\s+/g, ' ').trim();

function receiversOf({ to }: InputValues): string[] {
  const receivers = [
    ...new Set(
      asText(to)
        .split(/[\s,;]+/)
        .filter(Boolean),
    ),
  ];
  if (!receivers.length) fail(422, 'The email has no receiver.');
  const wrong = receivers.find((address) => !z.email().safeParse(address).success);
  return wrong ? fail(422, `"${wrong}" is not an email address.`) : receivers;
}

function sendEmail(values: InputValues, { backEnd }: Setting): object {
  // Sends nothing if all receivers have left.
  if (values['to'] === undefined) return {};
  const attachments = [values['attachments'] ?? []].flat().map(asText);
  for (const to of receiversOf(values)) {
    sendMail(backEnd.store, to, oneLine(values['subject']), asText(values['body']), attachments);
  }
  return {};
}

function askConcierge(values: InputValues, { backEnd, account, workflow, address_id }: Setting): object {
  const body = asText(values['body']).trim() || fail(422, 'The concierge has no instructions.');
  const data = { subject: workflow.name, body };
  const { id } = openItem(backEnd, account, { type: 'support.concierge_task', data, address_id });
  return { request: { id } };
}

function createTask(values: InputValues, { backEnd, account, workflow, address_id, now }: Setting): object {
  const { address_id: chosen, issue_report_type_id: type, due_in_days: days } = values;
  if (chosen && !backEnd.store.get(addresses, account, Number(chosen) || 0)) {
    fail(422, 'This property does not exist any more.');
  }
  if (days !== undefined && !isWholeNumber(days, 3650)) fail(422, '"Due in Days" must be a number of days.');
  const wanted = {
    address_id: chosen ? Number(chosen) : address_id,
    title: oneLine(values['title']) || fail(422, 'The task has no title.'),
    description: asText(values['body']) || null,
    issue_report_type_id: issueReportTypes.find(({ id }) => id === Number(type))?.id,
    urgency: urgencies.find((urgency) => urgency === values['urgency']),
    due_date: days === undefined ? null : isoDate(now.plus({ days: Number(days) })),
  };
  const { id, title } = addTask(backEnd, account, wanted, { by: workflow.name });
  return { task: { id, title } };
}

function sendRequest(values: InputValues, { backEnd: { store }, account }: Setting): object {
  const source = store.get(sources, account, Number(values['guest_reservation_source_id']) || 0);
  if (!source?.connection_id || source.state === 'inactive') fail(422, 'This integration is not connected.');
  const path = asText(values['url']);
  if (!/^\/(?![/\\])\S*$/.test(path) || /\/\.\.?([/?]|$)/.test(path)) {
    fail(422, 'The URL must be a path at the integration, such as /reservations/R-1001.');
  }
  const payload = parseJson(asText(values['payload']) || '{}') ?? fail(422, 'The payload is not valid JSON.');
  const status = sendToPartner(store, account, source.connection_id, { path, payload });
  return status < 300
    ? { response: { status } }
    : fail(422, `${source.name} answered with status ${status}.`);
}

const performers = new Map<StepType, (values: InputValues, setting: Setting) => object>([
  [actions.sendEmail, sendEmail],
  [actions.conciergeAction, askConcierge],
  [actions.createTask, createTask],
  [actions.integrationRequest, sendRequest],
]);

export const perform: Perform = (type, values, setting) =>
  (performers.get(type) ?? fail(422, 'This action is not available.'))(values, setting);
