import { placeholder } from '~/core/navigation/page-route';

export const prosRoutes = [
  placeholder('job-request-workflows', { title: 'Pro Search Agent' }),
  placeholder('pro-search-agent'),
  placeholder('my-pros', { title: 'Pros' }),
  placeholder('pro-settings', { cantGoBack: false }),
  placeholder('my-pro/:proId'),
  placeholder('edit-pro/:proId'),
  placeholder('vesk-find-new-pro', { title: 'VESK Find New Pro' }),
  placeholder('add-pro'),
  placeholder('get-started-add-pro', { title: 'Add Pro', guards: ['MenuCloseGuard', 'AuthGuard'] }),
  placeholder('pro-added'),
  placeholder('vendor-compliance'),
  placeholder('my-pro-settings'),
  placeholder('pro-properties', { guards: ['AuthGuard'] }),
];
