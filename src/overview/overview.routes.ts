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
