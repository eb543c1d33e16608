import type { User } from '../records/account.ts';
import { findService } from '../records/service.ts';
import type { InputValues, Workflow } from '../records/workflow.ts';
import type { Store, Stored } from '../store.ts';
import { actions } from './actions.ts';
import type { StepType } from './step-type.ts';
import { triggers } from './triggers.ts';
import { createWorkflow, saveDraft, type Draft, type DraftStep } from './versions.ts';

/** A workflow that is ready to copy. Its trigger is step 1. */
export interface Template extends Draft {
  id: number;
  name: string;
  description: string;
}

export const step = ({ id }: StepType, input_values: InputValues = {}): DraftStep => ({ id, input_values });

export const onlyIf = (left_value: string, operator: string, right_value: string): DraftStep =>
  step(actions.condition, { filter_groups: [[{ left_value, operator, right_value }]] });

const email = (subject: string, body: string) => step(actions.sendEmail, { subject, body, attachments: [] });

const cleaning = findService('regular_cleaning.two_and_a_half_hours');

const theJob = '{{1.job.service}} at {{1.property.name}} on {{1.job.date}} at {{1.job.start_time}}';

/** A template whose name contains a source's name is offered beside that source. */
export const templates: Template[] = [
  {
    id: 1,
    name: 'Airbnb: Welcome the Guest',
    description: 'Has each guest greeted as soon as their reservation has been synced.',
    trigger: step(triggers.reservationCreated),
    actions: [
      onlyIf('{{1.reservation.source}}', 'text_contains', 'Airbnb'),
      step(actions.conciergeAction, {
        body: 'Please send a welcome to the guest who comes to {{1.property.name}} on {{1.reservation.check_in_date}}.',
      }),
    ],
  },
  {
    id: 2,
    name: 'Airbnb: Offer an Early Check-In',
    description: 'Has the next guest told when the property is ready ahead of time.',
    trigger: step(triggers.jobCompleted, { service_category_ids: [cleaning.category.id] }),
    actions: [
      // Skips earlier jobs, which a bill can complete today.
      onlyIf('{{1.job.date}}', 'date_equals', 'today'),
      step(actions.conciergeAction, {
        body: '{{1.property.name}} is ready. If a guest comes today, please offer them an early check-in.',
      }),
      step(actions.createTask, { title: 'Collect the early check-in fee, if the guest accepts' }),
    ],
  },
  {
    id: 3,
    name: 'Friendly Reminder Email',
    description: 'Reminds you to rate a job once it is done.',
    trigger: step(triggers.jobCompleted),
    actions: [
      email(
        'How was the job at {{1.property.name}}?',
        `{{1.job.pro_name}} has done the ${theJob}. Please rate it.`,
      ),
    ],
  },
  {
    id: 4,
    name: 'Job Alert',
    description: 'Emails you when an issue is reported at one of your properties.',
    trigger: step(triggers.issueReported),
    actions: [email('Alert for {{1.property.name}}', '{{1.issue.reporter}} reports: {{1.issue.title}}')],
  },
  {
    id: 5,
    name: 'Job Scheduled Email',
    description: 'Emails you whenever a job is scheduled.',
    trigger: step(triggers.jobScheduled),
    actions: [email('Job scheduled at {{1.property.name}}', `Scheduled: ${theJob}.`)],
  },
  {
    id: 6,
    name: 'Same Day Job Scheduled Email',
    description: 'Emails you when a job is scheduled for the very day.',
    trigger: step(triggers.jobScheduled),
    actions: [
      onlyIf('{{1.job.date}}', 'date_equals', 'today'),
      email('Job today at {{1.property.name}}', `Scheduled: ${theJob}.`),
    ],
  },
];

/** The copy is a paused workflow with a draft, whose e-mails go to the user. */
export function copyTemplate(store: Store, user: User, template: Template): Stored<Workflow> {
  const { name, description, trigger } = template;
  const addressed = template.actions.map((action) =>
    action.id === actions.sendEmail.id
      ? step(actions.sendEmail, { receiver_type: 'me', to: user.email, ...action.input_values })
      : action,
  );
  return store.transaction(() => {
    const workflow = createWorkflow(store, user.account_id, { name, description });
    saveDraft(store, user.account_id, workflow, { trigger, actions: addressed });
    return workflow;
  });
}
