import { page, placeholder } from '~/core/navigation/page-route';

const dashboard = () => import('./dashboard/dashboard-page');
const reports = () => import('./reports/report-table/reports-page');

export const overviewRoutes = [
  page('reports/:reportId', reports),
  page('reports', reports),
  page('beta', dashboard, {
    title: 'Overview',
    guards: ['MenuOpenGuard', 'EmployerRedirectGuard'],
    beta: true,
  }),
  page('', dashboard, { title: 'Overview', guards: ['MenuOpenGuard', 'EmployerRedirectGuard'] }),
  page('overview', dashboard, { guards: ['MenuOpenGuard', 'EmployerRedirectGuard'] }),
  page('login', dashboard, {
    title: 'Overview',
    guards: ['MenuOpenGuard', 'EmployerRedirectGuard'],
    openSignIn: true,
  }),
  page('create-account', dashboard, {
    title: 'Overview',
    guards: ['MenuOpenGuard', 'EmployerRedirectGuard'],
  }),
  page('overview/edit-report-column', () => import('./reports/edit-report-column/edit-report-column-page'), {
    title: 'Edit Column',
  }),
  page('overview/add-report', () => import('./reports/add-report/add-report-page')),
  page(
    'overview/report-settings/:dashboard_customer_report_id',
    () => import('./reports/report-settings/report-settings-page'),
  ),
  page('overview/edit-report-name', () => import('./reports/edit-report-name/edit-report-name-page')),
  placeholder('edit-rooms/:addressId'),
  placeholder('add-new-room', { title: 'Add Room' }),
  placeholder('edit-room-details', { title: 'Room Details' }),
  placeholder('map-introduction'),
  // Spelled as the page views recorded so far.
  placeholder('map-building', { title: 'Map Bulding' }),
  placeholder('property-scanning'),
  placeholder('ar-room-scan', { title: 'AR Room Scan' }),
  placeholder('ar-room-scan-result', { title: 'Scan Result' }),
];
