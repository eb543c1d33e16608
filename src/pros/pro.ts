/** A person or business that does jobs for the account; the back end says "homekeeper". */
export interface Pro {
  id: number;
  name: string;
  first_name: string;
  last_name: string;
  /** One of the account's own, not found by the platform. */
  is_private: boolean;
}
