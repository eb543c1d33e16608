import { placeholder } from '~/core/navigation/page-route';

export const employerRoutes = [
  placeholder('employer-campaign/employer-campaign', {
    title: 'Campaign',
    guards: ['MenuOpenGuard'],
    isEmployerPortal: true,
  }),
  placeholder('employer-compliance/employer-compliance', {
    title: 'Compliance',
    guards: ['MenuOpenGuard'],
    isEmployerPortal: true,
  }),
  placeholder('employer-dashboard/employer-dashboard', {
    title: 'Overview',
    guards: ['MenuOpenGuard'],
    isEmployerPortal: true,
  }),
  placeholder('employer-get-started/employer-get-started', {
    title: 'Get Started',
    guards: ['MenuOpenGuard'],
    isEmployerPortal: true,
  }),
  placeholder('employer-integrations/employer-integrations', {
    title: 'Integrations',
    guards: ['MenuOpenGuard'],
    isEmployerPortal: true,
  }),
  placeholder('employer-add-employee', {
    title: 'Add Employee',
    guards: ['MenuOpenGuard'],
    isEmployerPortal: true,
  }),
  placeholder('employer-edit-employee', { title: 'Edit Employee', guards: ['MenuOpenGuard'] }),
  placeholder('employer-edit-employee-details', { title: 'Edit Employee', guards: ['MenuOpenGuard'] }),
  placeholder('employer-add-employee-credit', { title: 'Add Credit', guards: ['MenuOpenGuard'] }),
  placeholder('employer-add-credit', { title: 'Add Credit', guards: ['MenuOpenGuard'] }),
  placeholder('employer-settings', { title: 'settings', guards: ['MenuOpenGuard'] }),
  placeholder('employer-campaign', { title: 'Campaign', guards: ['MenuOpenGuard'], isEmployerPortal: true }),
  placeholder('employer-compliance', {
    title: 'Compliance',
    guards: ['MenuOpenGuard'],
    isEmployerPortal: true,
  }),
  placeholder('employer-employees', {
    title: 'Employees',
    guards: ['MenuOpenGuard'],
    isEmployerPortal: true,
  }),
  placeholder('employer-get-started', {
    title: 'Get Started',
    guards: ['MenuOpenGuard'],
    isEmployerPortal: true,
  }),
  placeholder('employer-integrations', {
    title: 'Integrations',
    guards: ['MenuOpenGuard'],
    isEmployerPortal: true,
  }),
];
