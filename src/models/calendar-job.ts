import type { JobProgress } from './job-progress';

/** A job as the calendar view has it. */
export interface CalendarJob {
  id: number;
  /** "Mar 27, 2025", at the property. */
  date: string;
  /** "HH:mm", at the property. */
  start_time: string;
  timezone: string;
  address_id: number;
  service_name: string;
  /** The platform's name for the service. `service_name` may be the account's own. */
  original_service_name?: string;
  service_type_key?: string | null;
  /** A key such as "regular_cleaning". */
  service_category: string;
  service_category_id?: number;
  service_type_details?: { key?: string; name?: string; service_category?: { name: string } };
  service_icon_url: string | null;
  service_map_icon_url?: string | null;
  is_private: boolean;
  /** Whether pros were asked, and none has taken the job yet. */
  is_job_request: boolean;
  job_progress: JobProgress | null;
  /** The time window. Dates are "MM/dd/yyyy", times "11:00am". */
  booking: {
    id: number;
    start_date_no_earlier_than: string;
    start_time_no_earlier_than: string;
    end_date_no_later_than: string;
    end_time_no_later_than: string;
  };
  homekeeper_jobs: { id: number; homekeeper: { id: number; name: string | null } | null }[];
  /** The pro whose quote the customer has accepted. */
  potential_homekeeper?: { name?: string | null; status: string } | null;
  chat_rooms_with_unread_messages?: unknown[];
  /** The checklist, sent as `task_list` or as `address_task_list`. */
  task_list?: { id: number | null; title: string | null } | null;
  address_task_list?: CalendarJob['task_list'];
}
