import { placeholder } from '~/core/navigation/page-route';

export const overviewRoutes = [
  placeholder('reports/:reportId', { guards: ['MenuOpenGuard'] }),
  placeholder('reports', { guards: ['MenuOpenGuard'] }),
  placeholder('beta', { title: 'Overview', guards: ['MenuOpenGuard', 'EmployerRedirectGuard'], beta: true }),
  placeholder('', { title: 'Overview', guards: ['MenuOpenGuard', 'EmployerRedirectGuard'] }),
  placeholder('overview', { guards: ['MenuOpenGuard', 'EmployerRedirectGuard'] }),
  placeholder('login', {
    title: 'Overview',
    guards: ['MenuOpenGuard', 'EmployerRedirectGuard'],
    openSignIn: true,
  }),
  placeholder('create-account', { title: 'Overview', guards: ['MenuOpenGuard', 'EmployerRedirectGuard'] }),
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
