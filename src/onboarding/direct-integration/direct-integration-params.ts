export interface DirectIntegrationParams {
  /** "property" for who connects a system in order to bring in properties. */
  road?: 'property';
}
