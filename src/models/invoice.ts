/** A bill of a pro. Money is in cents. */
export interface Invoice {
  id: number;
  /** Names the bill where nobody is signed in. */
  uuid: string;
  state: string;
  note: string | null;
  team_id: number;
  full_paid: boolean;
  amount: number;
  /** What is left of it after the credit that the customer has with the pro. */
  amount_due: number;
  /** ISO date-time. */
  created_at: string;
  /** The pro who sent it. */
  homekeeper_data: { id: number; name: string; first_name: string; email: string; phone: string };
  /** The first one's job stands for the bill's. */
  items: InvoiceItem[];
}

/** A billed job. */
export interface InvoiceItem {
  id: number;
  item_type: string;
  /** Of the job. */
  item_id: number;
  service_details: {
    name: string;
    /** Its category: "Regular Cleaning". */
    type: string;
    duration_in_minutes: number;
    /** "HH:mm". */
    start_time: string;
    /** ISO date-time. */
    date: string;
    address: {
      id: number;
      address_name: string | null;
      /** The street line. */
      address: string;
      unit: string | null;
      zip: string;
      city: string;
      state: string;
    };
  };
}
