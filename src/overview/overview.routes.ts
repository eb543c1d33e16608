import { page } from '~/core/navigation/page-route';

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
  page('edit-rooms/:addressId', () => import('./rooms/edit-rooms-page')),
  page('add-new-room', () => import('./rooms/add-new-room-page'), { title: 'Add Room' }),
  page('edit-room-details', () => import('./rooms/edit-room-details-page'), { title: 'Room Details' }),
  page('map-introduction', () => import('./mapping/map-introduction-page')),
  // Spelled as in the page views recorded so far.
  page('map-building', () => import('./mapping/property-mapping-page'), { title: 'Map Bulding' }),
  page('property-scanning', () => import('./mapping/property-scanning-page')),
  page('ar-room-scan', () => import('./floor-plan/ar-room-scan-page'), { title: 'AR Room Scan' }),
  page('ar-room-scan-result', () => import('./floor-plan/ar-room-scan-result-page'), {
    title: 'Scan Result',
  }),
];
