/** A bill of a pro. */
export interface Invoice {
  id: number;
  team_id: number;
  full_paid: boolean;
  /** The pro who sent it. */
  homekeeper_data: { id: number; name: string; email: string; phone: string };
}
