export interface AgentCard {
  header: string;
  icon: string;
  isActive: boolean;
  /** The path of the card's area. */
  page: string;
  rows: { text: string; count: number; icon: string }[];
}

/** The agents, with sample figures. */
export const AGENT_CARDS: AgentCard[] = [
  {
    header: 'Schedule',
    icon: 'calendar',
    isActive: true,
    page: 'schedule',
    rows: [
      { text: 'Jobs today: {count}', count: 5, icon: 'briefcase' },
      { text: 'Pending job requests: {count}', count: 5, icon: 'search' },
      { text: 'Scheduling conflicts: {count}', count: 5, icon: 'warning' },
    ],
  },
  {
    header: 'Messages',
    icon: 'chatbubbles',
    isActive: true,
    page: 'messages',
    rows: [
      { text: 'Unread messages: {count}', count: 5, icon: 'mail-unread' },
      { text: 'Response suggestions: {count}', count: 5, icon: 'chatbubble-ellipses' },
    ],
  },
  {
    header: 'Issues',
    icon: 'alert-circle',
    isActive: false,
    page: 'maintenance',
    rows: [{ text: 'Reported issues: {count}', count: 12, icon: 'megaphone' }],
  },
  {
    header: 'Bills',
    icon: 'receipt',
    isActive: true,
    page: 'bills',
    rows: [{ text: 'Unpaid bills: {count}', count: 5, icon: 'cash' }],
  },
  {
    header: 'Restocking',
    icon: 'cube',
    isActive: true,
    page: 'inventory',
    rows: [
      { text: 'Low inventory items: {count}', count: 12, icon: 'alert-circle' },
      { text: 'Items ordered and pending restock: {count}', count: 12, icon: 'cart' },
    ],
  },
  {
    header: 'Upsells',
    icon: 'trending-up',
    isActive: false,
    page: 'upsells',
    rows: [{ text: 'Upsells requested today: {count}', count: 12, icon: 'pricetag' }],
  },
  {
    header: 'Job Quality',
    icon: 'checkbox',
    isActive: false,
    page: 'checklists',
    rows: [{ text: 'Lists reviewed today: {count}', count: 5, icon: 'checkmark' }],
  },
  {
    header: 'My Pros',
    icon: 'people',
    isActive: false,
    page: 'my-pros',
    rows: [{ text: 'Pros requested today: {count}', count: 5, icon: 'person-add' }],
  },
  {
    header: 'Maintenance',
    icon: 'construct',
    isActive: false,
    page: 'maintenance',
    rows: [
      { text: 'Items that need maintenance: {count}', count: 12, icon: 'build' },
      { text: 'Jobs scheduled for maintenance: {count}', count: 5, icon: 'calendar' },
    ],
  },
];
