import { page } from '~/core/navigation/page-route';

const addresses = () => import('./addresses/addresses-page');
const addProperty = () => import('./add-property/add-property-page');
const importProperties = () => import('./import-properties/import-properties-page');
const propertyOptions = () => import('./property-options/property-options-page');

export const propertiesRoutes = [
  page('properties', addresses),
  page('add-property', addProperty, { guards: ['MenuCloseGuard'], admins: 'properties' }),
  page('property', addProperty, { title: 'Add Property', guards: ['MenuOpenGuard'], admins: 'properties' }),
  page('edit-property-detail', () => import('./edit-property-detail/edit-address-detail-page'), {
    title: 'Edit Property',
  }),
  page('more/properties', addresses),
  page('add-first-property', addProperty, {
    title: 'Add Property',
    guards: ['MenuCloseGuard'],
    admins: 'properties',
  }),
  page('edit-property/:addressId', () => import('./edit-property/edit-property-page')),
  page('import-properties', importProperties, { guards: ['MenuCloseGuard'], admins: 'properties' }),
  page('import-properties-csv', importProperties, {
    title: 'Import Properties',
    guards: ['MenuOpenGuard'],
    admins: 'properties',
  }),
  page('access-notes', propertyOptions, { title: 'Edit Property' }),
  page('property-options', propertyOptions, {
    title: 'Edit Property',
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('property-colors', () => import('./property-colors/property-colors-page'), { guards: ['AuthGuard'] }),
];
