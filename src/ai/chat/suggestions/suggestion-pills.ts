export interface SuggestionPill {
  id: number;
  /** The request that a press puts into the box, in English as in the type-ahead. */
  text: string;
  displayText: string;
  icon: string;
  /** The request's category in the type-ahead. */
  category: string;
  rentalOnly?: boolean;
}

export const SUGGESTION_PILLS: readonly SuggestionPill[] = [
  {
    id: 1,
    // Not translated: the assistant gets this text.
    text: 'Schedule a cleaning',
    displayText: 'Scheduled a cleaning',
    icon: 'home',
    category: 'cleaning',
  },
  {
    id: 2,
    // Not translated: the assistant gets this text.
    text: 'Log a job',
    displayText: 'Logged a completed job',
    icon: 'edit_note',
    category: 'jobs',
  },
  {
    id: 3,
    // Not translated: the assistant gets this text.
    text: 'Add an asset',
    displayText: 'Added an asset',
    icon: 'inventory_2',
    category: 'inventory',
  },
  {
    id: 4,
    // Not translated: the assistant gets this text.
    text: 'Schedule large item pickup',
    displayText: 'Scheduled large item pickup',
    icon: 'local_shipping',
    category: 'maintenance',
  },
  {
    id: 5,
    // Not translated: the assistant gets this text.
    text: 'Report an issue',
    displayText: 'Reported an issue',
    icon: 'flag',
    category: 'maintenance',
  },
  {
    id: 6,
    // Not translated: the assistant gets this text.
    text: 'Find a pro',
    displayText: 'Found a new pro',
    icon: 'person_search',
    category: 'pros',
  },
  {
    id: 7,
    // Not translated: the assistant gets this text.
    text: 'Check my schedule',
    displayText: 'Checked their schedule',
    icon: 'calendar_today',
    category: 'scheduling',
  },
  {
    id: 8,
    // Not translated: the assistant gets this text.
    text: 'Add a checklist item',
    displayText: 'Added a checklist item',
    icon: 'checklist',
    category: 'checklists',
  },
  {
    id: 9,
    // Not translated: the assistant gets this text.
    text: 'Request maintenance',
    displayText: 'Requested maintenance',
    icon: 'build',
    category: 'maintenance',
  },
  {
    id: 10,
    // Not translated: the assistant gets this text.
    text: 'View billing',
    displayText: 'Reviewed billing',
    icon: 'payments',
    category: 'billing',
  },
  {
    id: 11,
    // Not translated: the assistant gets this text.
    text: 'Set up automatic schedule',
    displayText: 'Set up auto-scheduling',
    icon: 'autorenew',
    category: 'scheduling',
  },
  {
    id: 12,
    // Not translated: the assistant gets this text.
    text: 'Adjust before/after photos',
    displayText: 'Updated photo settings',
    icon: 'photo_camera',
    category: 'checklists',
    rentalOnly: true,
  },
  {
    id: 13,
    // Not translated: the assistant gets this text.
    text: 'Modify automated pro messages',
    displayText: 'Adjusted pro messages',
    icon: 'chat',
    category: 'pros',
    rentalOnly: true,
  },
  {
    id: 14,
    // Not translated: the assistant gets this text.
    text: 'Adjust a checklist',
    displayText: 'Updated a checklist',
    icon: 'assignment',
    category: 'checklists',
  },
  {
    id: 15,
    // Not translated: the assistant gets this text.
    text: 'Set up bill tracking',
    displayText: 'Set up bill tracking',
    icon: 'track_changes',
    category: 'billing',
  },
  {
    id: 16,
    // Not translated: the assistant gets this text.
    text: 'Set up early check-in procedure',
    displayText: 'Set up early check-in',
    icon: 'login',
    category: 'guests',
    rentalOnly: true,
  },
  {
    id: 17,
    // Not translated: the assistant gets this text.
    text: 'Set up late check-outs',
    displayText: 'Set up late check-out',
    icon: 'logout',
    category: 'guests',
    rentalOnly: true,
  },
  {
    id: 18,
    // Not translated: the assistant gets this text.
    text: 'Schedule plumbing',
    displayText: 'Booked plumbing service',
    icon: 'water_drop',
    category: 'maintenance',
  },
  {
    id: 19,
    // Not translated: the assistant gets this text.
    text: 'Schedule handyman',
    displayText: 'Booked handyman service',
    icon: 'handyman',
    category: 'maintenance',
  },
  {
    id: 20,
    // Not translated: the assistant gets this text.
    text: 'Add receipt',
    displayText: 'Added a receipt',
    icon: 'receipt',
    category: 'billing',
  },
  {
    id: 21,
    // Not translated: the assistant gets this text.
    text: 'Schedule HVAC service',
    displayText: 'Scheduled HVAC service',
    icon: 'ac_unit',
    category: 'maintenance',
  },
  {
    id: 22,
    // Not translated: the assistant gets this text.
    text: 'Schedule appliance repair',
    displayText: 'Scheduled appliance repair',
    icon: 'bolt',
    category: 'maintenance',
  },
  {
    id: 23,
    // Not translated: the assistant gets this text.
    text: 'Set up inventory tracking',
    displayText: 'Set up inventory tracking',
    icon: 'inventory',
    category: 'inventory',
    rentalOnly: true,
  },
  {
    id: 24,
    // Not translated: the assistant gets this text.
    text: 'Configure turnover settings',
    displayText: 'Updated turnover settings',
    icon: 'settings',
    category: 'scheduling',
    rentalOnly: true,
  },
  {
    id: 25,
    // Not translated: the assistant gets this text.
    text: 'Get a demo',
    displayText: 'Booked a demo',
    icon: 'videocam',
    category: 'help',
  },
  {
    id: 26,
    // Not translated: the assistant gets this text.
    text: 'Schedule a set up call',
    displayText: 'Scheduled a set up call',
    icon: 'call',
    category: 'help',
  },
];

/** Three rows of almost the same length. */
export function pillRows(isRental: boolean): SuggestionPill[][] {
  const pills = SUGGESTION_PILLS.filter(({ rentalOnly }) => isRental || !rentalOnly);
  const cut = (row: number) => Math.ceil((row * pills.length) / 3);
  return [0, 1, 2].map((row) => pills.slice(cut(row), cut(row + 1)));
}
