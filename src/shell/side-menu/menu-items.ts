import type { AccountType } from '~/models/account-type';
import type { UserRole } from '~/models/user-role';

/** A main area of the application. */
export interface MenuItem {
  label: string;
  /** The absolute path of its page. */
  target: string;
  /** The name of an icon. */
  icon?: string;
  /** The AI agent of the area. */
  agent?: string;
}

export interface MenuReader {
  /** Null for a visitor who has not chosen a type yet. */
  accountType?: AccountType | null;
  role?: UserRole | null;
  /** Whether the person sees areas that are still being tried out. */
  isBeta?: boolean;
}

const item = (label: string, target: string, icon?: string, agent?: string): MenuItem => ({
  label,
  target,
  icon,
  agent,
});

export const CHAT = item('Chat', '/chat');
const PROPERTIES = item('Properties', '/overview', 'home');
const SCHEDULE = item('Schedule', '/schedule', 'calendar', 'schedule_agent');
const MESSAGES = item('Messages', '/messages', 'chatbubbles', 'messages_agent');
const CHECKLISTS = item('Checklists', '/checklists', 'checkbox', 'job_quality_agent');
const PROS = item('Pros', '/my-pros', 'people', 'my_pros_agent');
const AUTOMATIONS = item('Automations', '/automations/summary', 'flash');
const MAINTENANCE = item('Maintenance', '/maintenance', 'construct', 'issues_agent');
const BILLS = item('Bills', '/bills', 'receipt', 'bills_agent');
const RESTOCKING = item('Restocking', '/inventory', 'cube', 'restocking_agent');
const ASSETS = item('Assets', '/assets', 'file-tray-stacked');
const UPSELLS = item('Upsells', '/upsells', 'trending-up');
const MORE = item('More', '/more', 'ellipsis-horizontal');

const EMPLOYER_SETTINGS = item('Settings', '/employer-settings', 'settings');
const EMPLOYER = [
  item('Dashboard', '/employer-dashboard/employer-dashboard', 'grid'),
  item('Campaigns', '/employer-campaign/employer-campaign', 'megaphone'),
  item('Admins', '/employer-admins/employer-admins', 'people'),
];
/** The menu of the sample portal for employers. */
const EMPLOYER_TOUR = [
  item('Get Started', '/employer-get-started', 'play'),
  item('Integrations', '/employer-integrations', 'extension-puzzle'),
  item('Employees', '/employer-employees', 'people'),
  item('Campaigns', '/employer-campaign', 'megaphone'),
  item('Compliance', '/employer-compliance', 'shield-checkmark'),
];

/** Whether a signed-in person is in the sample portal for employers. */
export function isOnEmployerTour(reader: MenuReader, address: string): boolean {
  return !!reader.accountType && EMPLOYER_TOUR.some(({ target }) => target === pathOf(address));
}

/** The menu that this person sees on the page of this address. */
export function menuItems(reader: MenuReader, address: string): MenuItem[] {
  return [CHAT, ...(isOnEmployerTour(reader, address) ? EMPLOYER_TOUR : areas(reader)), MORE];
}

function areas({ accountType, role, isBeta }: MenuReader): MenuItem[] {
  const inBeta = (...items: MenuItem[]) => (isBeta ? items : []);
  // Hides what is about the account's money from group managers.
  const notForMembers = (item: MenuItem) => (role === 'member' ? [] : [item]);

  switch (accountType) {
    case undefined:
    case null:
      return [
        PROPERTIES,
        SCHEDULE,
        ...inBeta(ASSETS),
        MESSAGES,
        BILLS,
        RESTOCKING,
        CHECKLISTS,
        UPSELLS,
        PROS,
      ];
    case 'rental':
      return [
        PROPERTIES,
        SCHEDULE,
        MESSAGES,
        ...notForMembers(BILLS),
        RESTOCKING,
        MAINTENANCE,
        ASSETS,
        CHECKLISTS,
        ...notForMembers(UPSELLS),
        PROS,
        AUTOMATIONS,
      ];
    case 'regular':
      return [PROPERTIES, SCHEDULE, ...inBeta(MAINTENANCE), MESSAGES, CHECKLISTS, PROS, ...inBeta(ASSETS)];
    case 'employer':
      return role === 'owner' ? [...EMPLOYER, EMPLOYER_SETTINGS] : EMPLOYER;
    default:
      return [
        PROPERTIES,
        SCHEDULE,
        ...inBeta(MAINTENANCE, ASSETS, RESTOCKING),
        MESSAGES,
        CHECKLISTS,
        PROS,
        AUTOMATIONS,
      ];
  }
}

const OVERVIEW_PATHS = ['/', '/overview', '/beta', '/login', '/create-account'];

export const isOverview = (address: string): boolean => OVERVIEW_PATHS.includes(pathOf(address));

/** Whether the address belongs to the menu item, as "/schedule-list" belongs to "/schedule". */
export function isCurrentArea({ target }: MenuItem, address: string): boolean {
  const path = pathOf(address);
  if (target === PROPERTIES.target) return isOverview(address);
  return target === EMPLOYER_SETTINGS.target ? path === target : path.startsWith(target);
}

function pathOf(address: string): string {
  return address.split(/[?#]/, 1)[0] ?? '';
}
