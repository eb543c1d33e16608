import { serviceCategories, services } from '../records/service.ts';
import { timezones } from './conditions.ts';
import {
  isWholeNumber,
  output,
  ownProperties,
  propertyOptions,
  secret,
  taskTypeOptions,
  type Input,
  type Output,
  type StepType,
} from './step-type.ts';
import { asText, parseJson } from './texts.ts';

const yesOrNo = () => [
  { value: true, label: 'Yes' },
  { value: false, label: 'No' },
];

const properties: Input = {
  key: 'address_ids',
  label: 'Addresses',
  form: 'multi_select',
  type: 'array',
  options: propertyOptions,
  forMembers: ownProperties,
};

const propertyOutputs = [
  output('property.name', 'Property Name', 'Sunset Loft'),
  output('property.address', 'Property Address', '12 Main Street, San Diego'),
];

const ofJobs = {
  category: 'Jobs',
  inputs: [
    properties,
    {
      key: 'service_category_ids',
      label: 'Categories',
      form: 'multi_select',
      type: 'array',
      options: () => serviceCategories.map(({ id, name }) => ({ value: id, label: name })),
    },
    {
      key: 'service_type_key',
      label: 'Service Type',
      form: 'select',
      options: () => services.map(({ key, name }) => ({ value: key, label: name })),
    },
  ],
  outputs: () => [
    output('job.service', 'Service', '2.5 hour cleaning'),
    output('job.date', 'Job Date', '2027-03-03'),
    output('job.start_time', 'Start Time', '10:30am'),
    output('job.pro_name', 'Pro Name', 'Rosa Diaz'),
    output('job.price', 'Price', '$125.00', 'Empty until your pro has named a price.'),
    ...propertyOutputs,
  ],
} satisfies Partial<StepType>;

const mostOutputs = 200;

/** Makes an output for each value in an example of a webhook's content. */
function outputsOf(example: unknown, path = ''): Output[] {
  if (typeof example !== 'object' || example === null)
    return path ? [output(path, path, asText(example))] : [];
  return Object.entries(example)
    .filter(([key]) => /^[^.{}<>&"']+$/.test(key))
    .flatMap(([key, value]) => outputsOf(value, path ? `${path}.${key}` : key))
    .slice(0, mostOutputs);
}

export const triggers = {
  reservationCreated: {
    id: 1,
    key: 'reservation_created',
    name: 'Reservation Created',
    description: 'A reservation is entered or synced.',
    category: 'Guest Reservations',
    icon: 'calendar',
    inputs: [properties],
    outputs: () => [
      output('reservation.guest_name', 'Guest Name', 'Ines Duarte', 'Calendar links do not tell it.'),
      output('reservation.guest_count', 'Guest Count', '3'),
      output('reservation.check_in_date', 'Check-In Date', '2027-03-01'),
      output('reservation.check_out_date', 'Check-Out Date', '2027-03-03'),
      output('reservation.source', 'Source', 'Airbnb'),
      output('reservation.code', 'Confirmation Code', 'R-1001'),
      ...propertyOutputs,
    ],
  },
  reviewReceived: {
    id: 2,
    key: 'guest_review_received',
    name: 'Guest Review Received',
    description: 'A guest reviews their stay.',
    category: 'Guest Reservations',
    icon: 'star',
    coming_soon: true,
    inputs: [],
  },
  jobScheduled: {
    id: 3,
    key: 'job_scheduled',
    name: 'Job Scheduled',
    description: 'A job has its time and its pro.',
    icon: 'briefcase',
    ...ofJobs,
  },
  jobCompleted: {
    id: 4,
    key: 'job_completed',
    name: 'Job Completed',
    description: 'A pro finishes a job.',
    icon: 'sparkles',
    ...ofJobs,
  },
  issueReported: {
    id: 5,
    key: 'issue_reported',
    name: 'Issue Reported',
    description: 'You or a pro add a maintenance task.',
    category: 'Issues',
    icon: 'warning',
    inputs: [
      properties,
      {
        key: 'issue_report_type_id',
        label: 'Issue Type',
        form: 'select',
        type: 'integer',
        options: taskTypeOptions,
      },
      {
        key: 'assigned_to_concierge',
        label: 'Assigned to Concierge?',
        form: 'select',
        type: 'boolean',
        options: yesOrNo,
      },
    ],
    outputs: () => [
      output('issue.title', 'Issue Title', 'Leaking faucet'),
      output('issue.description', 'Issue Description', 'The kitchen faucet drips.'),
      output('issue.type', 'Issue Type', 'Damage'),
      output('issue.urgency', 'Urgency', 'High'),
      output('issue.reporter', 'Reported By', 'Rosa Diaz'),
      ...propertyOutputs,
    ],
  },
  messageReceived: {
    id: 6,
    key: 'message_received',
    name: 'Message Received',
    description: 'A pro or a guest writes to you.',
    category: 'Messages',
    icon: 'chatbubbles',
    inputs: [{ key: 'contains', label: 'Containing Text', form: 'text' }],
    outputs: () => [
      output('message.sender', 'Sender', 'Rosa Diaz'),
      output('message.text', 'Message Text', 'I am on my way.'),
    ],
  },
  everyDay: {
    id: 7,
    key: 'every_day',
    name: 'Every Day',
    description: 'Once a day, at the hour that you choose.',
    category: 'Scheduled',
    icon: 'time',
    inputs: [
      {
        key: 'time_of_day',
        label: 'Hour of the Day (0 to 23)',
        form: 'number',
        type: 'integer',
        required: true,
        accepts: (hour) => isWholeNumber(hour, 23),
      },
      {
        key: 'timezone',
        label: 'Timezone',
        form: 'select',
        required: true,
        options: () => timezones,
        accepts: (zone) => timezones.some(({ value }) => value === zone),
      },
      {
        key: 'trigger_on_weekends',
        label: 'Trigger on Weekends?',
        form: 'select',
        type: 'boolean',
        required: true,
        options: yesOrNo,
      },
    ],
    outputs: () => [output('date', 'Date', '2027-03-01'), output('weekday', 'Weekday', 'Monday')],
  },
  inboundWebhook: {
    id: 8,
    key: 'inbound_webhook',
    name: 'Inbound Webhook',
    description: 'Another system posts JSON to an address of yours.',
    category: 'Other',
    icon: 'code-slash',
    inputs: [
      {
        key: 'token',
        label: 'Token',
        form: 'text',
        required: true,
        forMembers: secret,
        accepts: (token) => /^[\w-]+$/.test(asText(token)),
      },
      { key: 'example_payload', label: 'Example Payload', form: 'textarea', type: 'json' },
    ],
    outputs: (values) => outputsOf(parseJson(asText(values['example_payload']))),
  },
  inboundEmail: {
    id: 9,
    key: 'inbound_email',
    name: 'Inbound Email',
    description: 'An email arrives at an address of yours.',
    category: 'Other',
    icon: 'mail',
    inputs: [
      {
        key: 'email_prefix',
        label: 'Email Address',
        form: 'text',
        required: true,
        forMembers: secret,
        accepts: (prefix) => /^[\w.+-]+$/.test(asText(prefix)),
      },
    ],
    outputs: () => [
      output('email.from', 'From', 'guest@example.com'),
      output('email.subject', 'Email Subject', 'Late check-out'),
      output('email.text', 'Email Text', 'May we stay until noon?'),
    ],
  },
  requested: {
    id: 10,
    key: 'workflow-trigger-request',
    name: 'Request Trigger',
    description: 'Tell us what else should start a workflow.',
    category: 'Other',
    icon: 'help-circle',
    coming_soon: true,
    inputs: [],
  },
} satisfies Record<string, StepType>;

export const triggerTypes: StepType[] = Object.values(triggers);
