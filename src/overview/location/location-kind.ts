export type LocationKind = 'weather' | 'trash' | 'utilities' | 'ordinances' | 'pests';

interface QuickAction {
  text: string;
  icon: string;
  /** The beginning of what the AI chat is asked; the property's name follows. */
  message: string;
}

/** What can be known of a place, and what can be asked for there. */
export const LOCATION_KINDS: Record<LocationKind, { title: string; icon: string; actions: QuickAction[] }> = {
  weather: {
    title: 'Weather',
    icon: 'partly-sunny',
    actions: [{ text: 'Snow Removal', icon: 'snow', message: 'I need help with snow removal at' }],
  },
  trash: {
    title: 'Trash',
    icon: 'trash',
    actions: [
      {
        text: 'Large Item Pickup',
        icon: 'bed',
        message: 'I need to schedule a large item pickup at',
      },
      { text: 'Other Pickup', icon: 'bus', message: 'I need to schedule a special pickup at' },
    ],
  },
  utilities: {
    title: 'Utilities',
    icon: 'flash',
    actions: [{ text: 'Report Outage', icon: 'flash-off', message: 'I need to report a utility outage at' }],
  },
  ordinances: {
    title: 'Ordinances',
    icon: 'hammer',
    actions: [
      { text: 'Request Permit', icon: 'document-text', message: 'I need help requesting a permit for' },
    ],
  },
  pests: {
    title: 'Pests',
    icon: 'bug',
    actions: [{ text: 'Pest Removal', icon: 'bug', message: 'I need pest control services at' }],
  },
};
