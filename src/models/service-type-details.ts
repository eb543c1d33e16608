/** The service of a job or a request. */
export interface ServiceTypeDetails {
  id: number;
  /** Such as "regular_cleaning.one_hour". */
  key: string;
  name: string;
  description?: string;
  duration_in_minutes: number;
  icon_url?: string | null;
  service_category: { id: number; key?: string; name: string; icon_url?: string | null };
}
