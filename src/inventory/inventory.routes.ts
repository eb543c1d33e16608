import { placeholder } from '~/core/navigation/page-route';

export const inventoryRoutes = [
  placeholder('add-item-form', { title: 'Add Item' }),
  placeholder('more/custom-fields'),
  placeholder('integrations/add-custom-field'),
  placeholder('assets'),
  placeholder('assets/:addressId/:assetId'),
  placeholder('add-item'),
  placeholder('add-item/address', { title: 'Add Item' }),
  placeholder('edit-room-item', { title: 'Edit Item' }),
  placeholder('item-details'),
  placeholder('item-details/:itemId'),
  placeholder('item-maintenance'),
  // The blank tells it from the page above in the page views recorded so far.
  placeholder('item-maintenances', { title: ' Item Maintenance' }),
  placeholder('inventory', { title: 'Restocking' }),
];
