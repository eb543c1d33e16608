/** Decides which pros get the job requests of one service category at one property. */
export interface ProPriorityList {
  /** Pros who are asked first, by rising `priority`. */
  favorited: ProPriorityEntry[];
  /** Pros who are asked next. */
  approved: ProPriorityEntry[];
  /** Pros who are not asked. */
  blocked: ProPriorityEntry[];
}

export type ProPriorityEntry = ProEntry | FindNewProSlot;

interface Entry {
  /** The id of the place on the list, not of the pro. */
  id: number;
  /** 1 is asked first; entries of the same number are asked together. */
  priority: number | null;
  /** Auto assign: the pro gets the job without being asked. */
  ignore_homekeeper_availability: boolean;
  /** `parseProsIntoGroups` sets this for approved entries, and gives them a priority. */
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
