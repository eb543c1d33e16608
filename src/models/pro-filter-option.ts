/** A choice for booking at a property: a rating filter, or a pro. */
export interface ProFilterOption {
  name: string;
  /** "prioritized_v2:4_6", "prioritized_v2:4_2", "4", "all", or "homekeeper:" and a pro's id. */
  filter: string;
  /** Whether the pro is a private one. */
  private?: boolean;
  /** Whether the account usually chooses this. */
  default?: boolean;
}
