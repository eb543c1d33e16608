/** A popular workflow. The editor can start with it. */
export interface RecommendedWorkflow {
  description: string;
  /** Category and name as in the catalogue. Letter case does not matter. */
  trigger: { category: string; name: string; inputs: { key: string; value: unknown }[] };
  /** Besides `key`, a text for each input key. "step_id" in it stands for the trigger's id. */
  actions: ({ key: string } & Record<string, string>)[];
}

/** Not translated, except the descriptions: all else goes to the back end. Pages name an entry by its position. */
export const RECOMMENDED_WORKFLOWS: readonly RecommendedWorkflow[] = [
  {
    description: 'When a reservation is created, email me who is coming and when.',
    trigger: { category: 'Guest Reservations', name: 'Reservation Created', inputs: [] },
    actions: [
      {
        key: 'send_email',
        subject: 'New reservation at {{step_id.property.name}}',
        // The guest's name comes last: stays from calendar links have none.
        body: 'The stay is from {{step_id.reservation.check_in_date}} to {{step_id.reservation.check_out_date}}. Guest: {{step_id.reservation.guest_name}}',
      },
    ],
  },
  {
    description: 'When a job is completed, have the concierge check its photos.',
    trigger: { category: 'Jobs', name: 'Job Completed', inputs: [] },
    actions: [
      {
        key: 'concierge_action',
        body: 'Please look through the photos of the job at {{step_id.property.name}} on {{step_id.job.date}} and tell me if anything is missing or damaged.',
      },
    ],
  },
  {
    description: 'When a message is received, forward it to my email.',
    trigger: { category: 'Messages', name: 'Message Received', inputs: [] },
    actions: [
      {
        key: 'send_email',
        subject: 'Message from {{step_id.message.sender}}',
        body: '{{step_id.message.sender}} wrote: {{step_id.message.text}}',
      },
    ],
  },
  {
    description: "Every weekday morning, have the concierge confirm the day's jobs.",
    trigger: {
      category: 'Scheduled',
      name: 'Every Day',
      inputs: [
        { key: 'time_of_day', value: 8 },
        { key: 'trigger_on_weekends', value: false },
      ],
    },
    actions: [
      {
        key: 'concierge_action',
        body: 'Please confirm with my pros that all jobs of {{step_id.date}} will be done, and tell me about any that are at risk.',
      },
    ],
  },
  {
    description: 'When an issue is reported, have the concierge get quotes, and email me.',
    trigger: { category: 'Issues', name: 'Issue Reported', inputs: [] },
    actions: [
      {
        key: 'concierge_action',
        body: 'Please get two quotes for this issue at {{step_id.property.name}}: {{step_id.issue.title}}',
      },
      {
        key: 'send_email',
        subject: 'Issue at {{step_id.property.name}}',
        body: 'The concierge is getting quotes for: {{step_id.issue.title}}',
      },
    ],
  },
];
