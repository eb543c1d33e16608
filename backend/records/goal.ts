import { kind, type Store, type Stored } from '../store.ts';

/** A goal that an account can choose, with its steps. */
export interface GoalType {
  id: number;
  title: string;
  steps: [title: string, description: string][];
}

export const goalTypes: GoalType[] = [
  {
    id: 1,
    title: 'Automate Scheduling',
    steps: [
      ['Integrate', 'Connect your calendars, so that cleanings follow your reservations.'],
      ['Add pros', 'Add the people you already work with.'],
      ['Automatic scheduling settings', 'Say when jobs may be booked for you.'],
      ['Add access notes', 'Tell pros how to get in.'],
      ['Set up find new pros', 'Let us find pros when yours are busy.'],
      ['Set up scheduling agent', 'Let the agent fill gaps in your schedule.'],
    ],
  },
  {
    id: 2,
    title: 'Automate Job Quality Checks',
    steps: [
      ['Create checklists', 'Say what has to be done at each property.'],
      ['Set up checklist agent', 'Let the agent check photos and finished lists.'],
    ],
  },
  {
    id: 3,
    title: 'Automate Pro Messaging',
    steps: [
      ['Add smart number (recommended)', 'Get one number for all chats with pros and guests.'],
      ['Automate Messages', 'Say how far our Concierge may write and call for you.'],
      ['Set up messaging agent', 'Let the agent answer routine questions.'],
    ],
  },
  {
    id: 4,
    title: 'Automate Restocking',
    steps: [
      ['Add inventory', 'Tell us what your properties should never run out of.'],
      ['Set up restocking agent', 'Let the agent order what runs low.'],
    ],
  },
  {
    id: 5,
    title: 'Automate Maintenance Triage',
    steps: [['Set up triage agent', 'Let the agent sort new reports and send the right pro.']],
  },
  {
    id: 6,
    title: 'Automate Regular Maintenance',
    steps: [
      ['Add assets', 'Add appliances and equipment that need care.'],
      ['Add recurring maintenance', 'Plan what comes back every season.'],
    ],
  },
  {
    id: 7,
    title: 'Automate Bills',
    steps: [['Set up billing agent', 'Let the agent check and pay bills by your rules.']],
  },
  {
    id: 8,
    title: 'Automate Upsells',
    steps: [['Set up upsell agent', 'Let the agent offer early check-ins and late check-outs.']],
  },
  {
    id: 9,
    title: 'Notify Pros of Change',
    steps: [['Notify pros of change', 'Let your pros know that you now work with VESK.']],
  },
];

const ownStepsTitle = 'Advanced';

export interface Goal {
  title: string;
  user_goal_type_id: number | null;
  chosen: boolean;
}

export const goals = kind<Goal>('goal');

export interface GoalStep {
  goal_id: number;
  title: string;
  description: string;
  state: 'open' | 'done';
}

export const goalSteps = kind<GoalStep>('goal-step');

export function chooseGoal(store: Store, account: number, typeId: number, chosen: boolean): void {
  const type = goalTypes.find((type) => type.id === typeId);
  if (!type) return;
  const known = store.list(goals, account).find((goal) => goal.user_goal_type_id === typeId);
  if (known) {
    store.update(goals, account, known.id, { chosen });
    return;
  }
  const goal = store.create(goals, account, { title: type.title, user_goal_type_id: typeId, chosen });
  for (const [title, description] of type.steps) {
    store.create(goalSteps, account, { goal_id: goal.id, title, description, state: 'open' });
  }
}

/** Adds a step that the account has written itself. */
export function addOwnStep(
  store: Store,
  account: number,
  step: Pick<GoalStep, 'title' | 'description'>,
): Stored<GoalStep> {
  return store.transaction(() => {
    const goal =
      store.list(goals, account).find((goal) => goal.title === ownStepsTitle) ??
      store.create(goals, account, { title: ownStepsTitle, user_goal_type_id: null, chosen: true });
    return store.create(goalSteps, account, { goal_id: goal.id, ...step, state: 'open' });
  });
}
