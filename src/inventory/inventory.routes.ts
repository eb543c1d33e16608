import { page, placeholder } from '~/core/navigation/page-route';

export const inventoryRoutes = [
  placeholder('add-item-form', { title: 'Add Item' }),
  page('more/custom-fields', () => import('./custom-fields/custom-fields-page')),
  page('integrations/add-custom-field', () => import('./custom-fields/add-custom-field-page')),
  placeholder('assets'),
  placeholder('assets/:addressId/:assetId'),
  placeholder('add-item'),
  placeholder('add-item/address', { title: 'Add Item' }),
  placeholder('edit-room-item', { title: 'Edit Item' }),
  placeholder('item-details'),
  placeholder('item-details/:itemId'),
  page('item-maintenance', () => import('./item-maintenance/item-maintenance-page')),
  // The blank tells it from the page above in the page views recorded so far.
  page('item-maintenances', () => import('./item-maintenance/item-maintenances-page'), {
    title: ' Item Maintenance',
  }),
  placeholder('inventory', { title: 'Restocking' }),
];
