/** A person or business that does jobs for the account; the back end says "homekeeper". */
export interface Pro {
  id: number;
  name: string;
  first_name: string;
  last_name: string;
  /** Only for a private pro, and not always sent, like `phone`. */
  email?: string | null;
  phone?: string | null;
  /** "active", or "pending" until a private pro has signed up. */
  state: string;
  /** Whether the pro is the account's own, not found by the platform. */
  is_private: boolean;
  /** Payments, bills and settings belong to the team, even when it is one person. */
  main_team_id: number;
  /** The name of the business. */
  team_name: string;
  next_job: ProJob | null;
  last_job: ProJob | null;
  address_homekeeper_priorities: AddressProPriority[];
}

/** A pro without their jobs and places. */
export type BarePro = Omit<Pro, 'next_job' | 'last_job' | 'address_homekeeper_priorities'>;

export interface ProJob {
  date: string;
  /** "HH:mm". */
  start_time: string;
}

/** A pro's place on the list of those who are asked to do one kind of work at a property. */
export interface AddressProPriority {
  id: number;
  address_id: number;
  /** The id of the service category. */
  service_type_id: number;
  /** 1 is asked first; pros of the same number are asked together. */
  priority: number | null;
  /** Whether the pro gets the jobs without being asked. */
  ignore_homekeeper_availability: boolean;
}

/** A pro as seen from one property. */
export interface ProDetail {
  homekeeper: {
    id: number;
    name: string;
    first_name: string;
    last_name: string;
    email: string | null;
    phone: string | null;
    phone_number?: string | null;
    masked_phone_number?: string | null;
    /** The contact details of a "pending" pro can be changed. */
    state: string;
  };
  /** `url_suffix` is the end of the address of the pro's public page. */
  team: { id: number; url_suffix: string | null };
  is_private: boolean;
  /** A sentence, which contains "available to serve" when the pro serves the property. */
  availability: string;
  phone?: string | null;
  masked_phone_number?: string | null;
}

/** Blocks a pro for the whole account. */
export interface BlockedPro {
  /** The id of the block, needed to lift it. */
  id: number;
  homekeeper: { id: number; name?: string } | null;
}
