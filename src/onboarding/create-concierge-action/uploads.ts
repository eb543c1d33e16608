import type { ConciergeActionFlow } from './create-concierge-action-params';

interface Upload {
  flow: ConciergeActionFlow;
  /** The title in the panel. Without it: "Upload". */
  title?: string;
  header: string;
  buttonText: string;
}

export const UPLOADS: Upload[] = [
  {
    flow: 'inventoryAutomation',
    header: 'Upload Your Inventory List',
    buttonText: 'Save Inventory List',
  },
  {
    flow: 'addPros',
    title: 'Upload Pros',
    header: 'Upload Your Pros List',
    buttonText: 'Save Pros',
  },
  {
    flow: 'selectFindNewPros',
    header: 'Upload Your Pros List',
    buttonText: 'Save Preferences',
  },
  {
    flow: 'toDos',
    title: 'Upload Checklist',
    header: 'Upload Your Checklist',
    buttonText: 'Save Checklist',
  },
  {
    flow: 'selectMaintenance',
    title: 'Add Assets',
    header: 'Upload Your Maintenance List',
    buttonText: 'Save Maintenance List',
  },
  {
    flow: 'selectAccessNotes',
    title: 'Upload Access Notes',
    header: 'Upload Your Access Notes',
    buttonText: 'Save Access Notes',
  },
];

// Not translated: the concierge reads them.
export const TASK_SUBJECTS: Record<ConciergeActionFlow, string> = {
  inventoryAutomation: 'Please add my inventory list',
  addPros: 'Please add my pros list',
  selectFindNewPros: 'Please save my find new pros preferences',
  toDos: 'Please add my checklists',
  selectMaintenance: 'Please add my maintenance list',
  selectAccessNotes: 'Please add my access notes',
};
