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
  selectAccessNotes: { title: 'Access Notes' },
  addPros: { title: 'Add Your Pros' },
  selectFindNewPros: { title: 'Find New Pros' },
  inventoryAutomation: { title: 'Add Inventory' },
  selectMaintenance: { title: 'Add Assets' },
  toDos: {
    title: 'Checklists',
    load: () => import('./to-dos/to-dos-modal-onboarding-component'),
  },
  enableGuestSmartNumber: { title: 'Add Smart Number' },
  messageAutomation: {},
  notifyProsOfChange: { title: 'Notify Pros' },
  bills: {},
  automateWorkflows: {},
  createConciergeRules: { title: 'Create Rules' },
  property: { title: 'Add Properties' },
  directIntegration: {},
  addDirectIntegration: { title: 'Add Integration' },
  importCSV: {},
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
