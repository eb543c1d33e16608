/** Decides which pros get the job requests of one service category at one property. */
export interface ProPriorityList {
  /** Asked in rising order of `priority`. */
  favorited: ProPriorityEntry[];
  /** Asked after all `favorited` entries. */
  approved: ProPriorityEntry[];
  /** Not asked. */
  blocked: ProPriorityEntry[];
}

export type ProPriorityEntry = ProEntry | FindNewProSlot;

interface Entry {
  /** The id of the place on the list, not of the pro. */
  id: number;
  /** 1 is asked first; entries of the same number are asked together. */
  priority: number | null;
  /** Auto assign: gets the job at once, without being asked. */
  ignore_homekeeper_availability: boolean;
  /** Set on approved entries, which get their priority when the list is grouped. */
  has_priority?: boolean;
}

export interface ProEntry extends Entry {
  object_type: 'homekeeper';
  object: { id: number; first_name: string | null; name: string | null; is_private: boolean };
}

/** Stands for the new pros that the platform finds. While it is blocked, the platform looks for none. */
export interface FindNewProSlot extends Entry {
  object_type: 'dynamic_sa';
  /** "any", or the gender that new pros must have. */
  object: { gender_preference: string };
}
