/** A small value that the back end keeps for the account or a user. */
export interface MetadataEntry {
  key: string;
  value: string;
}
