import type { Type } from '@angular/core';
import { AGENTS } from '~/ai/shared/agents';
import type { IntroducedPage } from '../introduced-page';

export interface Flow {
  title: string;
  subTitle: string;
  /** Replaces the subtitle while the account has no property. */
  withoutProperty?: string;
  /** The text of the button that starts the flow. A flow without a button has no introduction. */
  buttonText?: string;
  /** The introduction, if it differs from the subtitle. */
  description?: string;
  /** Starts the flow without its introduction: always, or only on narrow windows. */
  beginsAtOnce?: true | 'narrow';
  /**
   * If set, the flow is done once its introduction is dismissed, whatever its steps say. The account keeps this under
   * the given name.
   */
  introducedAs?: IntroducedPage;
  /** The flow's first page, if only the modal has it. */
  load?: () => Promise<Type<unknown>>;
}

// Not translated: this is removed from the titles, and both forms of a title have a translation.
const PREFIX = 'Getting Started: ';

/** The flows of the modal. They are kept apart from `STEPS`, since the first screen needs none of this. */
export const FLOWS = {
  goals: { title: 'Getting Started', subTitle: 'Complete goals to unlock features.' },
  messageAutomation: {
    title: 'Getting Started: Message Automation',
    subTitle: 'View messages from pros and automate responses following your rules.',
    buttonText: 'OK',
    introducedAs: 'messageAutomation',
  },
  toDos: {
    title: 'Getting Started: Checklists',
    subTitle: 'Jobs get done right with digital checklists. Easily share. No download or signup required.',
    withoutProperty: 'Please add your properties before setting up checklists.',
    buttonText: 'Set Up Checklists',
  },
  tasks: {
    title: 'Getting Started: Tasks',
    subTitle: 'Track maintenance tasks & suggestions. Have the Concierge get them done for you.',
    buttonText: 'Create a Task',
  },
  inventoryAutomation: {
    title: 'Getting Started: Restocking Automation',
    subTitle: 'Automate restocking of things like soaps, coffee, toilet paper, & more.',
    withoutProperty: 'Please add your properties before setting up restocking.',
    buttonText: 'Automate Restocking',
    load: async () =>
      (await import('../restocking-option/select-restocking-option-component'))
        .SelectRestockingOptionComponent,
  },
  maintenance: {
    title: 'Getting Started: Maintenance',
    subTitle: 'Smart maintenance suggestions custom to you. What to do, what to skip, & how to save.',
    buttonText: 'Set Up Smart Maintenance',
  },
  bills: {
    title: 'Getting Started: Bills',
    subTitle: 'Set up rules to pay pros on autopilot.',
    buttonText: 'OK',
    introducedAs: 'bills',
  },
  addPros: {
    title: 'Getting Started: Add Your Pros',
    subTitle: "Use VESK with any pro. If they don't use VESK, we can automate via SMS or phone.",
    withoutProperty: 'Please add your properties before adding your pros.',
    buttonText: 'Add Your Pros',
    beginsAtOnce: 'narrow',
  },
  selectIntegration: {
    title: 'Getting Started: Integrate',
    subTitle: 'Integrate your favorite tools to streamline your operations.',
    buttonText: 'Add Integration',
  },
  schedule: {
    title: 'Getting Started: Schedule',
    subTitle: 'Add your properties to get started.',
    buttonText: 'Add Properties',
  },
  automateWorkflows: {
    title: 'Getting Started: Automate Workflows',
    subTitle: 'Start with popular time saving automations based on triggers.',
    buttonText: 'Automate Workflows',
    beginsAtOnce: true,
  },
  upsell: {
    title: 'Getting Started: Upsell',
    subTitle: 'Enable automated handling of early check-in, late check-out, and mid-stay clean requests.',
    buttonText: 'Get Started Upselling',
    introducedAs: 'upsell',
    load: async () =>
      (await import('../upsell/integrate-upsell-provider-component')).IntegrateUpsellProviderComponent,
  },
  selectFindNewPros: {
    title: 'Getting Started: Find New Pros',
    subTitle: "If your pros can't make it, VESK can help find you pros matching your settings.",
    buttonText: 'Find New Pros',
    beginsAtOnce: true,
  },
  selectAccessNotes: {
    title: 'Getting Started: Access Notes',
    subTitle: 'Let your pros know how to get in.',
    withoutProperty: 'Please add your properties before adding access notes.',
    buttonText: 'Add Access Notes',
    beginsAtOnce: true,
  },
  selectMaintenance: {
    title: 'Getting Started: Add Assets',
    subTitle: 'Add appliances or other assets to track maintenance and get suggestions.',
    withoutProperty: 'Please add your properties before adding maintenance items.',
    buttonText: 'Add Assets',
  },
  addRecurringMaintenance: {
    title: 'Getting Started: Recurring Maintenance',
    subTitle: 'Set up recurring maintenance tasks to keep your properties in top condition.',
    withoutProperty: 'Please add your properties before setting up recurring maintenance.',
    description: 'Schedule recurring maintenance tasks like HVAC filter changes, gutter cleaning, and more.',
    buttonText: 'Add Recurring Maintenance',
  },
  addInspections: {
    title: 'Getting Started: Add Inspections',
    subTitle: 'Use remote or in-person inspections to make sure jobs are done right.',
    buttonText: 'Add Inspections',
    load: async () =>
      (await import('../inspections/add-inspections-onboarding-component')).AddInspectionsOnboardingComponent,
  },
  enableAutomaticBooking: {
    title: 'Getting Started: Auto-Schedule',
    subTitle: 'Schedule your turnovers between guests/tenants on autopilot.',
    withoutProperty: 'Please add your properties before setting up auto-schedule.',
    buttonText: 'Set Up Auto-Schedule',
  },
  createConciergeRules: {
    title: 'Getting Started: Create Concierge Rules',
    subTitle: 'Create rules for our concierge to follow.',
  },
  notifyProsOfChange: {
    title: 'Getting Started: Notify Pros of Change',
    subTitle: 'Set up notifications to keep your pros informed of changes.',
    description: 'Set up automated notifications to keep your pros informed of schedule changes and updates.',
    buttonText: 'Set Up Notifications',
    beginsAtOnce: true,
  },
  restockingAgent: { title: AGENTS.restocking_agent, subTitle: 'Automatically restock low inventory items.' },
  scheduleAgent: {
    title: AGENTS.schedule_agent,
    subTitle: 'Track all cleanings, maintenance, and reservations in realtime.',
  },
  messageAgent: {
    title: AGENTS.messages_agent,
    subTitle: 'View messages from pros and automate responses following your rules.',
  },
  jobQualityAgent: {
    title: AGENTS.job_quality_agent,
    subTitle: 'Improve job quality by automating tasks and reminders.',
  },
  maintenanceAgent: {
    title: AGENTS.issues_agent,
    subTitle: 'Smart maintenance suggestions custom to you. What to do, what to skip, & how to save.',
  },
  issuesAgent: {
    title: AGENTS.issues_agent,
    subTitle: 'Track maintenance tasks & suggestions. Have the Concierge get them done for you.',
  },
  billsAgent: { title: AGENTS.bills_agent, subTitle: 'Set up rules to pay pros on autopilot.' },
  upsellsAgent: {
    title: AGENTS.upsells_agent,
    subTitle: 'Enable automated handling of early check-in, late check-out, and mid-stay clean requests.',
  },
  myProsAgent: {
    title: AGENTS.my_pros_agent,
    subTitle: "Use VESK with any pro. If they don't use VESK, we can automate via SMS or phone.",
  },
  customizeServiceNames: {
    title: 'Getting Started: Customize Service Names',
    subTitle: 'Customize how service names appear to you throughout the app.',
    description:
      'Customize how service names appear to you throughout the app. This helps you identify services more easily in your schedule, checklists, and reports.',
    buttonText: 'Customize Service Names',
    load: async () =>
      (await import('../service-names/service-rename-onboarding-component')).ServiceRenameOnboardingComponent,
  },
} satisfies Record<string, Flow>;

/** A flow of getting started for which there is a modal. */
export type ModalFlow = keyof typeof FLOWS;

export function isModalFlow(name: string): name is ModalFlow {
  return Object.hasOwn(FLOWS, name);
}

/** The modal's texts for a flow, in English. Missing texts are empty. */
export function flowTexts(flow: ModalFlow, shown: { lacksProperty: boolean; isWide: boolean }) {
  const { buttonText = '', ...entry }: Flow = FLOWS[flow];
  const withoutProperty = shown.lacksProperty && entry.withoutProperty;
  const title = withoutProperty ? 'Getting Started: Add Properties' : entry.title;
  return {
    title: shown.isWide ? title : title.replace(PREFIX, ''),
    subTitle: withoutProperty || entry.subTitle,
    description: buttonText && (entry.description ?? entry.subTitle),
    buttonText,
  };
}
