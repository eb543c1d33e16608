/*
 * Maps the paths of the inventory pages to their components. Each `import()` sits in a function,
 * so a page's code is loaded only when that function is called.
 */
import { page } from '~/core/navigation/page-route';

/**
 * Other pages spell out some of these paths, such as 'integrations/add-custom-field', so a renamed
 * path has to change there as well. Paths with and without an id can share one component, as
 * 'item-details' does.
 */
export const inventoryRoutes = [
  page('add-item-form', () => import('./item-form/add-item-form-page'), { title: 'Add Item' }),
  page('more/custom-fields', () => import('./custom-fields/custom-fields-page')),
  page('integrations/add-custom-field', () => import('./custom-fields/add-custom-field-page')),
  page('assets', () => import('./list/assets-page')),
  page('assets/:addressId/:assetId', () => import('./list/assets-page')),
  page('add-item', () => import('./add-item/add-item-page')),
  page('add-item/address', () => import('./add-item/add-item-page'), { title: 'Add Item' }),
  page('edit-room-item', () => import('./item-form/edit-room-item-page'), { title: 'Edit Item' }),
  page('item-details', () => import('./item-details/item-details-page')),
  page('item-details/:itemId', () => import('./item-details/item-details-page')),
  page('item-maintenance', () => import('./item-maintenance/item-maintenance-page')),
  // The title's blank tells this page from the one above, as in all page views so far.
  page('item-maintenances', () => import('./item-maintenance/item-maintenances-page'), {
    title: ' Item Maintenance',
  }),
  page('inventory', () => import('./list/inventory-page'), { title: 'Restocking' }),
];
