import { type PageRoute, page } from '~/core/navigation/page-route';

export interface StepPage {
  /** Of the document; left out where the name says it. */
  title?: string;
  /** There is nothing to do in it for an account without properties. */
  needsProperty?: true;
  load: () => Promise<object>;
}

/** The pages that do a piece of setup. Each has the address "onboarding/" and its name, and stands in the modal too. */
export const STEP_PAGES = {
  selectIntegration: {
    title: 'Integrate',
    load: () => import('./select-integration/select-integration-onboarding-component'),
  },
  enableAutomaticBooking: {
    title: 'Auto-Schedule',
    needsProperty: true,
    load: () => import('./auto-schedule/enable-automatic-booking-onboarding-component'),
  },
  selectAccessNotes: {
    title: 'Access Notes',
    needsProperty: true,
    load: () => import('./access-notes/select-access-notes-option-onboarding-component'),
  },
  addPros: {
    title: 'Add Your Pros',
    needsProperty: true,
    load: () => import('./add-pros/add-pros-onboarding-component'),
  },
  selectFindNewPros: {
    title: 'Find New Pros',
    load: () => import('./find-new-pros/select-find-new-pros-option-onboarding-component'),
  },
  inventoryAutomation: {
    title: 'Add Inventory',
    needsProperty: true,
    load: () => import('./restocking/restocking-onboarding-component'),
  },
  selectMaintenance: {
    title: 'Add Assets',
    needsProperty: true,
    load: () => import('./select-maintenance/select-maintenance-option-onboarding-component'),
  },
  toDos: {
    title: 'Checklists',
    needsProperty: true,
    load: () => import('./to-dos/to-dos-modal-onboarding-component'),
  },
  enableGuestSmartNumber: {
    title: 'Add Smart Number',
    load: () => import('./smart-numbers/enable-guest-smart-number-onboarding-component'),
  },
  messageAutomation: {
    load: () => import('./message-automation/enable-concierge-messaging-onboarding-component'),
  },
  notifyProsOfChange: {
    title: 'Notify Pros',
    load: () => import('./notify-pros/notify-pros-of-change-onboarding-component'),
  },
  bills: { load: () => import('./bills/bills-onboarding-component') },
  automateWorkflows: {
    load: () => import('./automate-workflows/automate-workflows-onboarding-component'),
  },
  createConciergeRules: {
    title: 'Create Rules',
    load: () => import('./concierge-rules/create-concierge-rules-onboarding-component'),
  },
  property: { title: 'Add Properties', load: () => import('./property/property-onboarding-component') },
  directIntegration: {
    load: () => import('./direct-integration/direct-integration-onboarding-component'),
  },
  addDirectIntegration: {
    title: 'Add Integration',
    load: () => import('./add-direct-integration/add-direct-integration-onboarding-component'),
  },
  importCSV: { load: () => import('./import-csv/import-csv-onboarding-component') },
  createConciergeAction: {
    title: 'Create Action',
    load: () => import('./create-concierge-action/create-concierge-action-onboarding-component'),
  },
  addMaintenanceItems: {
    title: 'Add Maintenance',
    load: () => import('./add-maintenance-items/add-maintenance-items-onboarding-component'),
  },
} satisfies Record<string, StepPage>;

const goalsPage = () => import('./goals/onboarding-page');

export const onboardingRoutes: PageRoute[] = [
  page('getting-started', goalsPage, { title: 'Onboarding' }),
  page('onboarding', goalsPage),
  ...Object.entries<StepPage>(STEP_PAGES).map(([name, { title, load }]) =>
    page(`onboarding/${name}`, load, title ? { title } : {}),
  ),
];
