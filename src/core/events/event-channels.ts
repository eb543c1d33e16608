/** The channels of `EventsService` and the data that each carries (`null`: none). */
export interface EventChannels {
  logout: null;
  'authToken:isInvalid': null;
  'auth:complete': null;
  'auth:type-selected': null;
  'address:changed': null;
  /** The id of the property that becomes the current one. */
  'update:addressId': number;
  'menu:open': null;
  'menu:close': null;
  updateMenu: null;
  updateBackground: null;
  'goals:updated': null;
  'agent:settings:updated': null;
  'checklist:updated': null;
  'global-search:open': null;
  'toggle:nav:collapse': null;
}
