/** The channels of `EventsService` and the data that each carries (`null`: none). */
export interface EventChannels {
  logout: null;
  'authToken:isInvalid': null;
  'auth:complete': null;
  'menu:open': null;
  'menu:close': null;
  updateMenu: null;
  updateBackground: null;
  'global-search:open': null;
  'toggle:nav:collapse': null;
}
