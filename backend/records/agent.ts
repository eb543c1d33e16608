import { kind } from '../store.ts';

/** The account's settings for one of its AI agents. */
export interface AgentSettings {
  account_id: number;
  agent: string;
  enabled: boolean;
  global: { instructions: string; block_actions: string[] };
  triggers: Record<string, TriggerSettings>;
}

interface TriggerSettings {
  enabled: boolean | null;
  instructions: string;
  block_actions: string[];
  input_values?: Record<string, string | number> | undefined;
}

export const agentSettings = kind<AgentSettings>('agent-settings', (s) => `${s.account_id}:${s.agent}`);

/** An action of an agent. */
export interface AgentActivity {
  agent: string;
  address_id: number | null;
  text: string;
  created_at: string;
}

export const agentActivities = kind<AgentActivity>('agent-activity');

export interface Agent {
  key: string;
  allowed_triggers: { key: string; title: string }[];
  allowed_actions: { key: string; title: string }[];
}

const triggers = {
  'scheduled.every_hour': 'Every hour',
  'scheduled.every_day': 'Every day',
  'scheduled.every_week': 'Every week',
  'scheduled.every_month': 'Every month',
  'custom.job.start_within': 'A job starts soon',
  'custom.job.should_have_started': 'A job should have started',
  'custom.job.should_have_completed': 'A job should be done',
  'custom.guest_reservation.checkin_within': 'Guests check in soon',
  'custom.issue_report.due_date_within_range': 'A maintenance task is due',
};
const actions = {
  book_job: 'Book Job',
  cancel_booking: 'Cancel Booking',
  reschedule_booking: 'Reschedule Booking',
  reply_to_pros: 'Reply to pros',
  create_task: 'Create Task',
  order_items: 'Order Items',
  pay_bill: 'Pay Bill',
  notify_me: 'Notify me',
};

const agent = (key: string, starts: (keyof typeof triggers)[], does: (keyof typeof actions)[]): Agent => ({
  key,
  allowed_triggers: starts.map((key) => ({ key, title: triggers[key] })),
  allowed_actions: does.map((key) => ({ key, title: actions[key] })),
});

/** The agents that every account has. */
export const agents = [
  agent(
    'schedule_agent',
    ['scheduled.every_day', 'custom.guest_reservation.checkin_within'],
    ['book_job', 'reschedule_booking', 'cancel_booking', 'notify_me'],
  ),
  agent(
    'messages_agent',
    ['scheduled.every_hour', 'custom.job.start_within'],
    ['reply_to_pros', 'reschedule_booking', 'cancel_booking'],
  ),
  agent(
    'job_quality_agent',
    ['custom.job.should_have_completed'],
    ['create_task', 'reply_to_pros', 'notify_me'],
  ),
  agent('my_pros_agent', ['custom.job.should_have_started'], ['reply_to_pros', 'notify_me']),
  agent('pro_search_agent', ['custom.job.start_within'], ['book_job', 'notify_me']),
  agent(
    'issues_agent',
    ['custom.issue_report.due_date_within_range'],
    ['create_task', 'book_job', 'notify_me'],
  ),
  agent(
    'maintenance_agent',
    ['scheduled.every_month', 'custom.issue_report.due_date_within_range'],
    ['create_task', 'book_job', 'notify_me'],
  ),
  agent('bills_agent', ['scheduled.every_week', 'scheduled.every_month'], ['pay_bill', 'notify_me']),
  agent('restocking_agent', ['scheduled.every_day'], ['order_items', 'create_task', 'notify_me']),
  agent('upsells_agent', ['custom.guest_reservation.checkin_within'], ['reschedule_booking', 'notify_me']),
];
