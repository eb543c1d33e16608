import { kind } from '../store.ts';

/** An automation of the account. */
export interface Workflow {
  name: string;
  description: string;
  tags: string[];
  paused_at: string | null;
  /** The template that it was made of. */
  workflow_template_id: number | null;
}

export const workflows = kind<Workflow>('workflow');

const step = (name: string, description: string, icon: string) => ({
  name,
  description,
  icon_url: `/assets/svg/${icon}.svg`,
});

/** One whose name holds that of a source is offered beside that source. */
export const workflowTemplates = [
  {
    id: 1,
    name: 'Airbnb: Welcome the Guest',
    description: 'Greets each guest as soon as their reservation has been synced.',
    trigger: step('Reservation Created', 'A reservation is entered or synced.', 'calendar'),
    workflow_template_actions: [{ action: step('Send Message', 'Sends the guest your welcome.', 'mail') }],
  },
  {
    id: 2,
    name: 'Airbnb: Offer an Early Check-In',
    description: 'Tells the next guest when the property is ready ahead of time.',
    trigger: step('Job Completed', 'A pro finishes a job.', 'sparkles'),
    workflow_template_actions: [
      { action: step('Send Message', 'Tells the guest that they may come.', 'mail') },
      { action: step('Create Task', 'Reminds you to collect the fee.', 'clipboard') },
    ],
  },
];
