import type { AGENTS } from '~/ai/shared/agents';
import { type PageRoute, page } from '~/core/navigation/page-route';

/** A part of the setup. People do it on a page of its own, by switching on an agent, or on a page of another area. */
export interface Step {
  /** The title by which the back end lists the step in a goal. Some steps belong to no goal. */
  goalStep?: string;
  tag?: string;
  /**
   * The title and code of the step's own page, which the modal shows, too. Its address: "onboarding/" and the step's
   * name.
   */
  title?: string;
  load?: () => Promise<object>;
  /** Set if the step is no use without a property. */
  needsProperty?: true;
  agent?: keyof typeof AGENTS;
  /** The address of the step, if it is a page of another area. */
  address?: string;
}

type With<Field extends keyof Step> = Step & Required<Pick<Step, Field>>;

/**
 * All steps of getting started. They are loaded with the first screen, so everything that only the modal needs is in
 * `modal/modal-flows.ts`.
 */
export const STEPS = {
  selectIntegration: {
    goalStep: 'Integrate',
    tag: 'Recommended',
    title: 'Integrate',
    load: () => import('./select-integration/select-integration-onboarding-component'),
  },
  enableAutomaticBooking: {
    goalStep: 'Automatic scheduling settings',
    title: 'Auto-Schedule',
    needsProperty: true,
    load: () => import('./auto-schedule/enable-automatic-booking-onboarding-component'),
  },
  selectAccessNotes: {
    goalStep: 'Add access notes',
    title: 'Access Notes',
    needsProperty: true,
    load: () => import('./access-notes/select-access-notes-option-onboarding-component'),
  },
  addPros: {
    goalStep: 'Add pros',
    title: 'Add Your Pros',
    needsProperty: true,
    load: () => import('./add-pros/add-pros-onboarding-component'),
  },
  selectFindNewPros: {
    goalStep: 'Set up find new pros',
    title: 'Find New Pros',
    load: () => import('./find-new-pros/select-find-new-pros-option-onboarding-component'),
  },
  inventoryAutomation: {
    goalStep: 'Add inventory',
    title: 'Add Inventory',
    needsProperty: true,
    load: () => import('./restocking/restocking-onboarding-component'),
  },
  selectMaintenance: {
    goalStep: 'Add assets',
    title: 'Add Assets',
    needsProperty: true,
    load: () => import('./select-maintenance/select-maintenance-option-onboarding-component'),
  },
  toDos: {
    goalStep: 'Create checklists',
    title: 'Checklists',
    needsProperty: true,
    load: () => import('./to-dos/to-dos-modal-onboarding-component'),
  },
  enableGuestSmartNumber: {
    goalStep: 'Add smart number (recommended)',
    title: 'Add Smart Number',
    load: () => import('./smart-numbers/enable-guest-smart-number-onboarding-component'),
  },
  messageAutomation: {
    goalStep: 'Automate Messages',
    title: 'Message Automation',
    load: () => import('./message-automation/enable-concierge-messaging-onboarding-component'),
  },
  notifyProsOfChange: {
    goalStep: 'Notify pros of change',
    title: 'Notify Pros',
    load: () => import('./notify-pros/notify-pros-of-change-onboarding-component'),
  },
  bills: { title: 'Bills', load: () => import('./bills/bills-onboarding-component') },
  automateWorkflows: {
    title: 'Automate Workflows',
    load: () => import('./automate-workflows/automate-workflows-onboarding-component'),
  },
  createConciergeRules: {
    title: 'Create Rules',
    load: () => import('./concierge-rules/create-concierge-rules-onboarding-component'),
  },
  property: { title: 'Add Properties', load: () => import('./property/property-onboarding-component') },
  directIntegration: {
    title: 'Direct Integration',
    load: () => import('./direct-integration/direct-integration-onboarding-component'),
  },
  addDirectIntegration: {
    title: 'Add Integration',
    load: () => import('./add-direct-integration/add-direct-integration-onboarding-component'),
  },
  importCSV: { title: 'Import CSV', load: () => import('./import-csv/import-csv-onboarding-component') },
  createConciergeAction: {
    // Not translated: the page itself says what the concierge gets.
    title: 'Create Action',
    load: () => import('./create-concierge-action/create-concierge-action-onboarding-component'),
  },
  addMaintenanceItems: {
    title: 'Add Maintenance',
    load: () => import('./add-maintenance-items/add-maintenance-items-onboarding-component'),
  },
  scheduleAgent: { goalStep: 'Set up scheduling agent', agent: 'schedule_agent' },
  restockingAgent: { goalStep: 'Set up restocking agent', agent: 'restocking_agent' },
  issuesAgent: { goalStep: 'Set up triage agent', agent: 'issues_agent' },
  billsAgent: { goalStep: 'Set up billing agent', agent: 'bills_agent' },
  upsellsAgent: { goalStep: 'Set up upsell agent', agent: 'upsells_agent' },
  checklistAgent: { goalStep: 'Set up checklist agent', agent: 'job_quality_agent' },
  messageAgent: { goalStep: 'Set up messaging agent', agent: 'messages_agent' },
  addRecurringMaintenance: { goalStep: 'Add recurring maintenance', address: 'maintenance' },
} satisfies Record<string, With<'title' | 'load'> | With<'agent'> | With<'address'>>;

const goalsPage = () => import('./goals/onboarding-page');

export const onboardingRoutes: PageRoute[] = [
  page('getting-started', goalsPage, { title: 'Onboarding', admins: 'overview' }),
  page('onboarding', goalsPage, { admins: 'overview' }),
  ...Object.entries<Step>(STEPS).flatMap(([name, { title, load }]) =>
    load ? page(`onboarding/${name}`, load, { title, admins: 'overview' }) : [],
  ),
];
