import { ownerOf } from '../records/account.ts';
import { labelOf, urgencies } from '../records/issue-report.ts';
import { propertiesOf, sources } from '../records/source.ts';
import type { Session } from '../session.ts';
import { isCompleteCondition, operatorOptions } from './conditions.ts';
import {
  output,
  ownProperties,
  propertyOptions,
  taskTypeOptions,
  type Chosen,
  type StepType,
} from './step-type.ts';

/** The editor shows no field for an input with this default. */
export const hiddenInput = '{{hidden_input}}';

function receiverOf({ store, account, user }: Session, { receiver_type }: Chosen): string {
  if (receiver_type === 'someone_else') return '';
  return receiver_type === 'account_owner' ? ownerOf(store, account.id).email : user.email;
}

const rentalSystems = (session: Session) =>
  session
    .list(sources)
    .filter(({ state, connection_id }) => state !== 'inactive' && connection_id)
    .filter(
      (source) =>
        session.user.role !== 'member' || propertiesOf(source).some((id) => session.properties.has(id)),
    );

/** What a rental system can be asked to change. The editor replaces the 0 in placeholders by the trigger's step id. */
const entities = [
  {
    value: 1,
    label: 'Reservation',
    url: '/reservations/{{0.reservation.code}}',
    payload: { note: 'Prepared for {{0.reservation.guest_count}} guests' },
  },
  { value: 2, label: 'Listing', url: '/listings', payload: { name: '{{0.property.name}}', is_clean: true } },
];

const entityOf = ({ entity_type_id }: Chosen) =>
  entities.find(({ value }) => String(value) === entity_type_id);

export const actions = {
  condition: {
    id: 1,
    key: 'condition',
    name: 'Condition',
    description: 'Goes on only when your rules are met.',
    category: 'Logic',
    icon: 'git-network',
    inputs: [
      {
        key: 'filter_groups',
        label: 'Rules',
        form: 'filter',
        type: 'array',
        required: true,
        options: () => operatorOptions,
        accepts: isCompleteCondition,
      },
    ],
  },
  sendEmail: {
    id: 2,
    key: 'send_email',
    name: 'Send Email',
    description: 'Sends an email, with pictures if you like.',
    category: 'Communication',
    icon: 'mail',
    inputs: [
      {
        key: 'receiver_type',
        label: 'Send To',
        form: 'select',
        options: () => [
          { value: 'me', label: 'Me' },
          { value: 'account_owner', label: 'The Account Owner' },
          { value: 'someone_else', label: 'Someone Else' },
        ],
      },
      {
        key: 'to',
        label: 'To',
        form: 'text',
        required: true,
        hint: 'Separate several addresses with <b>commas</b>.',
        default: receiverOf,
      },
      { key: 'subject', label: 'Subject', form: 'text', required: true },
      { key: 'body', label: 'Body', form: 'textarea', required: true },
      { key: 'attachments', label: 'Attachments', form: 'files', type: 'array' },
    ],
  },
  sendText: {
    id: 3,
    key: 'send_text_message',
    name: 'Send Text Message',
    description: 'Sends a text to a phone.',
    category: 'Communication',
    icon: 'chatbubble',
    coming_soon: true,
    inputs: [],
  },
  conciergeAction: {
    id: 4,
    key: 'concierge_action',
    name: 'Concierge Action',
    description: 'Has the concierge do something for you.',
    category: 'Tasks',
    icon: 'headset',
    inputs: [
      {
        key: 'body',
        label: 'Instructions',
        form: 'textarea',
        required: true,
        hint: 'A person reads this. Say what to do, where, and by when.',
      },
    ],
    outputs: () => [output('request.id', 'Request Number', '1042')],
  },
  createTask: {
    id: 5,
    key: 'create_task',
    name: 'Create Task',
    description: 'Adds a maintenance task.',
    category: 'Tasks',
    icon: 'clipboard',
    inputs: [
      { key: 'title', label: 'Title', form: 'text', required: true },
      { key: 'body', label: 'Description', form: 'textarea' },
      {
        key: 'address_id',
        label: 'Property',
        form: 'select',
        type: 'integer',
        hint: 'Without a choice, the task goes to the property of the trigger.',
        options: propertyOptions,
        forMembers: ownProperties,
      },
      {
        key: 'issue_report_type_id',
        label: 'Type',
        form: 'multiselect',
        type: 'integer',
        options: taskTypeOptions,
      },
      {
        key: 'urgency',
        label: 'Urgency',
        form: 'select',
        options: () => urgencies.map((value) => ({ value, label: labelOf(value) })),
      },
      { key: 'due_in_days', label: 'Due in Days', form: 'text', type: 'integer' },
    ],
    outputs: () => [
      output('task.id', 'Task Number', '1042'),
      output('task.title', 'Task Title', 'Buy towels'),
    ],
  },
  integrationRequest: {
    id: 6,
    key: 'integration_request',
    name: 'Request to an Integration',
    description: 'Sends data to your rental system.',
    category: 'Integrations',
    icon: 'extension-puzzle',
    inputs: [
      {
        key: 'guest_reservation_source_id',
        label: 'Integration',
        form: 'select',
        type: 'integer',
        required: true,
        options: (session) => rentalSystems(session).map(({ id, name }) => ({ value: id, label: name })),
      },
      {
        key: 'entity_type_id',
        label: 'Entity Type',
        form: 'select',
        type: 'integer',
        required: true,
        options: (_session, chosen) =>
          chosen['guest_reservation_source_id'] ? entities.map(({ value, label }) => ({ value, label })) : [],
      },
      {
        key: 'authorization',
        label: 'Authorization',
        form: 'text',
        hint: 'The request is signed in as your integration. <a href="/integrations/all">See your integrations</a>',
        default: () => hiddenInput,
      },
      {
        key: 'url',
        label: 'URL',
        form: 'text',
        required: true,
        default: (_session, chosen) => entityOf(chosen)?.url,
      },
      {
        key: 'payload',
        label: 'Payload',
        form: 'textarea',
        type: 'json',
        default: (_session, chosen) => JSON.stringify(entityOf(chosen)?.payload),
      },
    ],
    outputs: () => [output('response.status', 'Response Status', '200')],
  },
} satisfies Record<string, StepType>;

export const actionTypes: StepType[] = Object.values(actions);
