import { placeholder } from '~/core/navigation/page-route';

export const propertiesRoutes = [
  placeholder('properties'),
  placeholder('add-property', { guards: ['MenuCloseGuard'] }),
  placeholder('property', { title: 'Add Property', guards: ['MenuOpenGuard'] }),
  placeholder('edit-property-detail', { title: 'Edit Property' }),
  placeholder('more/properties', { cantGoBack: true }),
  placeholder('add-first-property', { title: 'Add Property', guards: ['MenuCloseGuard'] }),
  placeholder('edit-property/:addressId'),
  placeholder('import-properties', { guards: ['MenuCloseGuard'] }),
  placeholder('import-properties-csv', { title: 'Import Properties', guards: ['MenuOpenGuard'] }),
  placeholder('access-notes', { title: 'Edit Property' }),
  placeholder('property-options', { title: 'Edit Property', guards: ['MenuCloseGuard', 'AuthGuard'] }),
  placeholder('property-colors', { guards: ['AuthGuard'] }),
];
