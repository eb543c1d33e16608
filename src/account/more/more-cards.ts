import { AGENTS } from '~/ai/shared/agents';
import type { PageValues } from '~/core/navigation/page-params';
import { type MenuItem, type MenuReader, menuItems } from '~/shell/side-menu/menu-items';

/** A link to a page. */
export interface MoreEntry {
  label: string;
  /** The path of the page, or a full address outside of the application. */
  target: string;
  values?: PageValues;
  /** Whether the page fills the window, even where there is a right side panel. */
  isMainPage?: boolean;
  /** The message that replaces the page while the account has no property. */
  withoutProperty?: string;
}

/** A large button, or several entries under a heading. */
export interface MoreCard {
  title: string;
  /** The card's picture. Only cards about agents have none. */
  icon?: string;
  description?: string;
  entries: MoreEntry[];
  /** A referral code, shown instead of entries. */
  code?: string;
}

export interface MoreReader extends MenuReader {
  isDesktop: boolean;
  helpCenter: string;
  referralCode?: string | null;
}

const panelPage = (label: string, target: string, withoutProperty?: string): MoreEntry => ({
  label,
  target,
  withoutProperty,
});
const mainPage = (label: string, target: string): MoreEntry => ({ label, target, isMainPage: true });
const toEntry = ({ label, target }: MenuItem): MoreEntry => mainPage(label, target);

const card = (title: string, icon: string, ...entries: (MoreEntry | false)[]): MoreCard => ({
  title,
  icon: `assets/svg/${icon}.svg`,
  entries: entries.filter((entry) => entry !== false),
});
const button = (icon: string, description: string, entry: MoreEntry): MoreCard => ({
  ...card(entry.label, icon, entry),
  description,
});

/** The cards of this person's More page, column by column. */
export function moreCards(reader: MoreReader): MoreCard[][] {
  const { accountType, role, isBeta, isDesktop, helpCenter, referralCode } = reader;
  const isRental = accountType === 'rental';
  const isHome = accountType === 'regular';
  // Group managers may change neither the account as a whole nor its money.
  const isGroupManager = role === 'member';

  const contactInfo = panelPage('Contact Info', 'contact-info');
  const language = panelPage('Display Language', 'edit-language');
  const documentation = !!helpCenter && mainPage('Documentation', helpCenter);
  if (accountType === 'employer')
    return columns([
      !isDesktop && card('Menu', 'menu', ...menuItems(reader, '').slice(1, -1).map(toEntry)),
      card('Account Settings', 'settings', contactInfo, language),
      documentation && card('Help', 'help-circle', documentation),
    ]);

  return columns(
    [
      isRental && agents(),
      // Desktop windows have these entries in the side menu.
      ...(isDesktop
        ? []
        : [
            button('checkbox', 'Manage your checklists.', mainPage('Checklists', 'to-dos')),
            (isRental || isBeta) &&
              button('file-tray-stacked', 'Manage your items and equipment.', mainPage('Assets', 'assets')),
            (isRental || isBeta) &&
              button('construct', 'Plan repairs and upkeep.', mainPage('Maintenance', 'maintenance')),
            !isGroupManager && button('receipt', 'Track and pay bills.', mainPage('Bills', 'bills')),
            !isHome &&
              button('cube', 'Resupplying rentals on autopilot.', mainPage('Restocking', 'inventory')),
            !isHome &&
              !isGroupManager &&
              button('trending-up', 'Earn more from guests & tenants.', mainPage('Upsells', 'upsells')),
            button('people', 'Manage your pros.', mainPage('Pros', 'my-pros')),
          ]),
      !isGroupManager && button('person-add', 'Share account access.', panelPage('Users', 'users')),
      !isHome && button('people-circle', 'Organize your users and properties.', panelPage('Groups', 'teams')),
      card(
        'Account History',
        'time',
        mainPage('Job History', 'past-jobs'),
        !isGroupManager &&
          panelPage(
            'Billing History',
            'billing-history',
            'Please add a property before viewing your billing history.',
          ),
      ),
      !isGroupManager &&
        card(
          'Payment Options',
          'card',
          panelPage('Payment Methods', 'payment-methods'),
          panelPage('Load Credit', 'payment-methods/load-credit'),
          panelPage('Payment Settings', 'payment-settings'),
          !isRental && panelPage('Buy a Bundle (save 10%)', 'buy-bundle'),
          panelPage('Use a Gift Card', 'use-gift-card'),
          panelPage(
            'View Your Current Prices',
            'my-prices',
            'Please add a property before viewing your prices.',
          ),
        ),
    ],
    [
      button(
        'extension-puzzle',
        'Connect to Airbnb & 100+ more.',
        mainPage('Integrations', 'integrations/all'),
      ),
      !isDesktop &&
        !isGroupManager &&
        button(
          'flash',
          'Use events to trigger actions or agents.',
          mainPage('Automations', 'automations/workflows'),
        ),
      isRental && button('document-text', 'Export data on jobs & more.', mainPage('Reports', 'reports')),
      isRental &&
        button('calendar', 'Know when guests come and go.', mainPage('Reservations', 'more/reservations')),
      card(
        'Account Settings',
        'settings',
        contactInfo,
        panelPage('Subscription', 'subscription'),
        panelPage('Account Type', 'account-type'),
        panelPage(
          'Default Backup Times',
          'backup-times',
          'Please add a property before viewing your backup times.',
        ),
        panelPage('Account Notifications', 'account-notifications'),
        language,
        !isHome && panelPage('Branding', 'app-branding'),
        panelPage('Default Services', 'service-rename'),
        panelPage('Custom Fields', 'more/custom-fields'),
      ),
      !isGroupManager &&
        button('code-slash', 'VESK API & webhooks.', panelPage('Developers', 'more/developers')),
      !isGroupManager &&
        card(
          'Advanced',
          'construct',
          mainPage('Audit Logs', 'audit-logs'),
          panelPage('Bulk Upload', 'more/bulk-upload'),
        ),
      !isRental &&
        !!referralCode && {
          ...card('Referral Code', 'gift'),
          code: referralCode,
          description: 'Friends who use this get $10 off their first job, then you get $10 off your next.',
        },
      card(
        'Help',
        'help-circle',
        panelPage('Get Help', 'get-help'),
        mainPage('Concierge', 'concierge'),
        documentation,
      ),
    ],
  );
}

function columns(...cards: (MoreCard | false | '' | undefined)[][]): MoreCard[][] {
  return cards.map((column) => column.filter((card) => !!card));
}

function agents(): MoreCard {
  const entries = Object.entries(AGENTS).map(([flow, label]) =>
    flow === 'pro_search_agent'
      ? mainPage(label, 'pro-search-agent')
      : { label, target: 'agent', values: { flow, pageName: label } },
  );
  return { title: 'Agents', entries };
}
