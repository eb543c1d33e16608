export type LocationKind = 'weather' | 'pests' | 'utilities' | 'trash' | 'ordinances';

interface QuickAction {
  text: string;
  icon: string;
  /** The message to the AI chat. `{name}` stands for the property's name. */
  message: string;
}

interface Topic {
  title: string;
  /** The sheet's title on narrow windows. */
  sheetTitle: string;
  icon: string;
  /** Missing for a kind without data to load. */
  loadingText?: string;
  emptyText: string;
  actions: QuickAction[];
}

/** What can be known of a place, and what can be requested there. */
export const LOCATION_KINDS: Record<LocationKind, Topic> = {
  weather: {
    title: 'Weather',
    sheetTitle: 'Weather',
    icon: 'sunny',
    loadingText: 'Loading weather data...',
    emptyText: 'No weather data available',
    actions: [{ text: 'Snow Removal', icon: 'snow', message: 'I need help with snow removal at {name}.' }],
  },
  pests: {
    title: 'Pests',
    sheetTitle: 'Pest Control',
    icon: 'bug',
    emptyText: 'No pest data available',
    actions: [{ text: 'Pest Removal', icon: 'bug', message: 'I need pest control services at {name}.' }],
  },
  utilities: {
    title: 'Utilities',
    sheetTitle: 'Utilities',
    icon: 'flash',
    loadingText: 'Loading utilities data...',
    emptyText: 'No utilities data available',
    actions: [
      { text: 'Report Outage', icon: 'flash-off', message: 'I need to report a utility outage at {name}.' },
    ],
  },
  trash: {
    title: 'Trash',
    sheetTitle: 'Trash & Recycling',
    icon: 'trash',
    loadingText: 'Loading trash data...',
    emptyText: 'No trash data available',
    actions: [
      {
        text: 'Large Item Pickup',
        icon: 'bed',
        message: 'I need to schedule a large item pickup at {name}.',
      },
      { text: 'Other Pickup', icon: 'bus', message: 'I need to schedule a special pickup at {name}.' },
    ],
  },
  ordinances: {
    title: 'Ordinances',
    sheetTitle: 'Local Ordinances',
    icon: 'hammer',
    loadingText: 'Loading ordinances data...',
    emptyText: 'No ordinances data available',
    actions: [
      {
        text: 'Request Permit',
        icon: 'document-text',
        message: 'I need help requesting a permit for {name}.',
      },
    ],
  },
};
