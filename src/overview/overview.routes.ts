import { page, placeholder } from '~/core/navigation/page-route';

const dashboard = () => import('./dashboard/dashboard-page');

export const overviewRoutes = [
  placeholder('reports/:reportId', { guards: ['MenuOpenGuard'] }),
  placeholder('reports', { guards: ['MenuOpenGuard'] }),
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
  placeholder('overview/edit-report-column', { title: 'Edit Column' }),
  placeholder('overview/add-report'),
  placeholder('overview/report-settings/:dashboard_customer_report_id'),
  placeholder('overview/edit-report-name'),
  page('edit-rooms/:addressId', () => import('./rooms/edit-rooms-page')),
  page('add-new-room', () => import('./rooms/add-new-room-page'), { title: 'Add Room' }),
  page('edit-room-details', () => import('./rooms/edit-room-details-page'), { title: 'Room Details' }),
  page('map-introduction', () => import('./mapping/map-introduction-page')),
  // Spelled as the page views recorded so far.
  page('map-building', () => import('./mapping/property-mapping-page'), { title: 'Map Bulding' }),
  page('property-scanning', () => import('./mapping/property-scanning-page')),
  page('ar-room-scan', () => import('./floor-plan/ar-room-scan-page'), { title: 'AR Room Scan' }),
  page('ar-room-scan-result', () => import('./floor-plan/ar-room-scan-result-page'), {
    title: 'Scan Result',
  }),
];
