/*
 * Lists the paths for users and groups and ties each to a page that is loaded on demand. Several
 * paths share one page: the employer portal has its own paths and titles for the list, adding and
 * editing, but the same components behind them.
 */
import { page } from '~/core/navigation/page-route';

/**
 * The import sits inside a function, so the page's code is fetched when the function is called and
 * not with this list. The four loaders named here each serve more than one path.
 */
const users = () => import('./users/users-page');
const addUser = () => import('./add-new-user/add-new-user-page');
const editUser = () => import('./edit-user/edit-user-page');
const user = () => import('./user/user-page');

/**
 * Other pages navigate by these strings, so a renamed path has to change in their `navigateTo`
 * calls too.
 */
export const usersRoutes = [
  page('add-new-user', addUser, { admins: 'overview' }),
  page('employer-add-new-admin/employer-add-new-admin', addUser, {
    title: 'Add New Admin',
    isEmployerPortal: true,
    admins: 'overview',
  }),
  page('add-user-to-team', () => import('./add-user-to-team/add-user-to-team-page'), {
    title: 'Add User to Group',
    admins: 'teams',
  }),
  page('edit-user', editUser, { admins: 'overview' }),
  page('employer-edit-admin/employer-edit-admin', editUser, {
    title: 'Edit Admin',
    isEmployerPortal: true,
    admins: 'overview',
  }),
  page('more/users', users, { admins: 'overview' }),
  page('users', users, { admins: 'overview' }),
  page('employer-admins/employer-admins', users, {
    title: 'Admins',
    isEmployerPortal: true,
    admins: 'overview',
  }),
  page('more/user', user),
  page('user/:userId', user),
  page('team/:teamId', () => import('./team/team-page'), { title: 'Group' }),
  page('add-team', () => import('./add-team/add-team-page'), { title: 'Add Group', admins: 'teams' }),
  page('add-property-to-team', () => import('./add-property-to-team/add-property-to-team-page'), {
    title: 'Add Property to Group',
    admins: 'teams',
  }),
  page('edit-team-name', () => import('./edit-team/edit-team-name-page'), {
    title: 'Edit Group Name',
    admins: 'teams',
  }),
  page('edit-parent-team', () => import('./edit-team/edit-parent-team-page'), {
    title: 'Edit Parent Group Name',
    admins: 'teams',
  }),
  page('teams', () => import('./teams/teams-page'), { title: 'Groups' }),
];
