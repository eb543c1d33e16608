import { Injectable } from '@angular/core';
import { environment } from '~/core/environment/environment';

/** A page or article that the search finds. */
export interface HeaderSearchItem {
  title: string;
  /** The path of a page, or a whole address outside the application. */
  link: string;
  /** Whether the page opens in the right side panel, if the window has one. */
  isRightSidePanel?: boolean;
  /** Whether phones lack the page. */
  isWide?: boolean;
  /** Further words by which the search finds the page or article. */
  searchTerms?: string[];
}

const CHECKLIST_TERMS = ['checklist', 'checklists', 'to-dos', 'to-do'];

const page = (title: string, link: string, ...searchTerms: string[]): HeaderSearchItem => ({
  title,
  link,
  searchTerms,
});
const panelPage = (title: string, link: string, ...searchTerms: string[]): HeaderSearchItem => ({
  ...page(title, link, ...searchTerms),
  isRightSidePanel: true,
});

const SECTIONS = [
  page('Dashboard', '/overview'),
  page('Schedule', '/schedule'),
  page('Bills', '/bills'),
  page('Restocking', '/inventory'),
  page('Automations', '/automations/summary'),
  page('Checklists', '/checklists', ...CHECKLIST_TERMS),
  page('Pros', '/my-pros'),
  page('More', '/more'),
  page('Properties', '/properties'),
  page('Reservations', '/more/reservations'),
  page('Job History', '/past-jobs'),
  panelPage('Billing History', '/billing-history'),
  page('Reports', '/reports'),
  page('Integrations', '/integrations/all'),
  page('Audit Logs', '/audit-logs'),
  page('Messages', '/messages'),
  page('Maintenance', '/maintenance'),
  panelPage('Groups', '/teams'),
  panelPage('Users', '/users'),
  panelPage('App Branding', '/app-branding'),
  panelPage('Contact Info', '/contact-info'),
  panelPage('Account Type', '/account-type'),
  panelPage('Default Backup Times', '/backup-times'),
  panelPage('Account Notifications', '/account-notifications'),
  panelPage('Bulk Upload', '/more/bulk-upload'),
  panelPage('Vendor Compliance', '/vendor-compliance'),
  panelPage('Developers', '/more/developers'),
  panelPage('Payment Methods', '/payment-methods', 'payment', 'credit card', 'billing'),
  panelPage('Payment Settings', '/payment-settings'),
  panelPage('Gift Card', '/use-gift-card'),
  panelPage('My Prices', '/my-prices', 'cost'),
  panelPage('Subscription', '/subscription'),
  panelPage('Book Job(s)', '/select-category', 'schedule job', 'book job'),
  page('Recurring Tasks', '/recurring-maintenance'),
  { ...page('Archived Tasks', '/archived-maintenance'), isWide: true },
  panelPage('Default Checklists', '/list-settings', ...CHECKLIST_TERMS),
  { ...page('Pro Settings', '/pro-settings'), isWide: true },
  panelPage('Workflows', '/automations/workflows'),
  panelPage('Workflow Run History', '/automations/workflow-history'),
  panelPage('Pro Search Agent', '/job-request-workflows'),
  panelPage('Auto-Schedule', '/automatic-booking'),
  panelPage('Get Help', '/get-help', 'Job Issue', 'Damage Claim'),
  page('Concierge', '/concierge', 'Support Requests'),
];

/** The articles and their paths in the help centre. */
const ARTICLES: [title: string, path: string, ...searchTerms: string[]][] = [
  ['Getting Started', ''],
  ['Dashboard', '/dashboard'],
  ['VESK Concierge', '/vesk-concierge'],
  ['VESK AI', '/vesk-ai'],
  ['Groups & Users', '/teams-and-users'],
  ['Properties/Addresses', '/propertiesaddresses'],
  ['Schedule', '/schedule'],
  ['Jobs', '/jobs'],
  ['Workflows', '/workflows'],
  ['Account Settings', '/account-settings'],
  ['Messages', '/messages'],
  ['Notifications', '/notifications'],
  ['Plans', '/plans'],
  ['Access Control / Smartlocks', '/access-control-smartlocks'],
  ['Pros', '/my-pros'],
  ['Checklists', '/checklists', ...CHECKLIST_TERMS],
  ['Integrations', '/integrations'],
  ['Auto-Schedule', '/automatic-booking'],
  ['Billing, Pricing, & Payments', '/billing-pricing-and-payments'],
  [
    'Compliance, Ratings, Safety, Insurance, & Protection',
    '/compliance-ratings-safety-insurance-and-protection',
  ],
  ['Property Maps', '/property-maps'],
  ['Maintenance', '/maintenance'],
  ['Inventory Tracking', '/inventory-tracking'],
  ['Inspections', '/inspections'],
  ['Smart Thermostats', '/smart-thermostats'],
  ['Tasks', '/tasks'],
  ['Automatic Translation', '/automatic-translation'],
  ['Other Questions', '/other-questions'],
  ['Reports', '/reports'],
  ['Accounting', '/accounting'],
  ['Developers', '/developers'],
  ['Best Practices', '/best-practices'],
];

/** What the global search finds beside the account's records. Help articles need a help centre in the deployment. */
@Injectable({ providedIn: 'root' })
export class HeaderProvider {
  readonly sectionsItems: readonly HeaderSearchItem[] = SECTIONS;
  readonly helpArticlesItems: readonly HeaderSearchItem[] = helpArticles(environment);
}

function helpArticles({ help_center, web_site }: { help_center: string; web_site: string }) {
  const articles = help_center
    ? ARTICLES.map(([title, path, ...terms]) => page(title, help_center + path, ...terms))
    : [];
  return web_site ? [...articles, page('Changelog', `${web_site}/blog?tag=changelog`)] : articles;
}
