export interface DirectIntegrationParams {
  /** "property" for people who connect a system to add their properties. */
  road?: 'property';
}
