/** How likely it is that a pro accepts a job request. */
export interface AcceptanceEstimate {
  /** In percent. */
  acceptance_probability: number;
  /** Changes that would raise the probability. */
  factors: { factor: string }[];
}
