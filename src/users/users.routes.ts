import { placeholder } from '~/core/navigation/page-route';

export const usersRoutes = [
  placeholder('add-new-user'),
  placeholder('employer-add-new-admin/employer-add-new-admin', { title: 'Add New Admin' }),
  placeholder('add-user-to-team', { title: 'Add User to Group' }),
  placeholder('edit-user'),
  placeholder('employer-edit-admin/employer-edit-admin', { title: 'Edit Admin' }),
  placeholder('more/users'),
  placeholder('users'),
  placeholder('employer-admins/employer-admins', { title: 'Admins', isEmployerPortal: true }),
  placeholder('more/user'),
  placeholder('user/:userId'),
  placeholder('team/:teamId', { title: 'Group' }),
  placeholder('add-team', { title: 'Add Group' }),
  placeholder('add-property-to-team', { title: 'Add Property to Group' }),
  placeholder('edit-team-name', { title: 'Edit Group Name' }),
  placeholder('edit-parent-team', { title: 'Edit Parent Group Name' }),
  placeholder('teams', { title: 'Groups' }),
];
