/** The channels of `EventsService` and the data that each carries (`null`: none). */
export interface EventChannels {
  logout: null;
  /** The back end has removed the account; the device is to forget it too. */
  'account:deleted': null;
  'authToken:isInvalid': null;
  'auth:complete': null;
  'menu:open': null;
  'menu:close': null;
  updateMenu: null;
  updateBackground: null;
  'global-search:open': null;
  'toggle:nav:collapse': null;
}
