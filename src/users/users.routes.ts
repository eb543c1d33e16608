import { page } from '~/core/navigation/page-route';

const users = () => import('./users/users-page');
const addUser = () => import('./add-new-user/add-new-user-page');
const editUser = () => import('./edit-user/edit-user-page');
const user = () => import('./user/user-page');

export const usersRoutes = [
  page('add-new-user', addUser),
  page('employer-add-new-admin/employer-add-new-admin', addUser, {
    title: 'Add New Admin',
    isEmployerPortal: true,
  }),
  page('add-user-to-team', () => import('./add-user-to-team/add-user-to-team-page'), {
    title: 'Add User to Group',
  }),
  page('edit-user', editUser),
  page('employer-edit-admin/employer-edit-admin', editUser, { title: 'Edit Admin', isEmployerPortal: true }),
  page('more/users', users),
  page('users', users),
  page('employer-admins/employer-admins', users, { title: 'Admins', isEmployerPortal: true }),
  page('more/user', user),
  page('user/:userId', user),
  page('team/:teamId', () => import('./team/team-page'), { title: 'Group' }),
  page('add-team', () => import('./add-team/add-team-page'), { title: 'Add Group' }),
  page('add-property-to-team', () => import('./add-property-to-team/add-property-to-team-page'), {
    title: 'Add Property to Group',
  }),
  page('edit-team-name', () => import('./edit-team/edit-team-name-page'), { title: 'Edit Group Name' }),
  page('edit-parent-team', () => import('./edit-team/edit-parent-team-page'), {
    title: 'Edit Parent Group Name',
  }),
  page('teams', () => import('./teams/teams-page'), { title: 'Groups' }),
];
