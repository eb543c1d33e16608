/** What one pro has reported of a job. */
export interface ActivityTimeline {
  homekeeper_job_id: number;
  activity_timeline_items: ActivityTimelineItem[];
}

export interface ActivityTimelineItem {
  id: number;
  /** "cleaning_update" for a moment of the job. */
  type: string;
  sent_at: string;
  data: {
    text: string;
    created_at: string;
    latitude: number | null;
    longitude: number | null;
    /** The kind of moment: "hk_on_the_way", "hk_started_cleaning" … */
    data?: { type: string };
  };
}
