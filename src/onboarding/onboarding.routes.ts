import { type PageRoute, page, placeholder } from '~/core/navigation/page-route';

interface StepPage {
  /** Of the document; left out where the name says it. */
  title?: string;
  load?: () => Promise<object>;
}

/** The pages that do a piece of setup. Each has the address "onboarding/" and its name, and stands in the modal too. */
export const STEP_PAGES = {
  selectIntegration: { title: 'Integrate' },
  enableAutomaticBooking: { title: 'Auto-Schedule' },
  selectAccessNotes: {
    title: 'Access Notes',
    load: () => import('./access-notes/select-access-notes-option-onboarding-component'),
  },
  addPros: { title: 'Add Your Pros' },
  selectFindNewPros: { title: 'Find New Pros' },
  inventoryAutomation: { title: 'Add Inventory' },
  selectMaintenance: { title: 'Add Assets' },
  toDos: { title: 'Checklists' },
  enableGuestSmartNumber: { title: 'Add Smart Number' },
  messageAutomation: {},
  notifyProsOfChange: { title: 'Notify Pros' },
  bills: {},
  automateWorkflows: {},
  createConciergeRules: { title: 'Create Rules' },
  property: { title: 'Add Properties', load: () => import('./property/property-onboarding-component') },
  directIntegration: {},
  addDirectIntegration: { title: 'Add Integration' },
  importCSV: { load: () => import('./import-csv/import-csv-onboarding-component') },
  createConciergeAction: { title: 'Create Action' },
  addMaintenanceItems: { title: 'Add Maintenance' },
} satisfies Record<string, StepPage>;

export const onboardingRoutes: PageRoute[] = [
  placeholder('getting-started', { title: 'Onboarding' }),
  placeholder('onboarding'),
  ...Object.entries<StepPage>(STEP_PAGES).map(([name, { title, load }]) => {
    const options = title ? { title } : {};
    return load ? page(`onboarding/${name}`, load, options) : placeholder(`onboarding/${name}`, options);
  }),
];
