/** A person or business that does jobs for the account; the back end says "homekeeper". */
export interface Pro {
  id: number;
  name: string;
  first_name: string;
  last_name: string;
  /** "active", for instance. */
  state: string;
  /** One of the account's own, not found by the platform. */
  is_private: boolean;
  /** Payments, bills and settings belong to the team, even when it is one person. */
  main_team_id: number;
  /** Of the business. */
  team_name: string;
  next_job: ProJob | null;
  last_job: ProJob | null;
  address_homekeeper_priorities: AddressProPriority[];
}

export interface ProJob {
  date: string;
  /** "HH:mm". */
  start_time: string;
}

/** A pro's place on the list of those who are asked to do one kind of work at a property. */
export interface AddressProPriority {
  id: number;
  address_id: number;
  /** Of the service category. */
  service_type_id: number;
  /** 1 is asked first; pros of the same number are asked together. */
  priority: number | null;
  /** Gets the jobs at once, without being asked. */
  ignore_homekeeper_availability: boolean;
}
