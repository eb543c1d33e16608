import type { IssueUrgency } from './issue-report';
import type { RoomObject } from './room-object';

/** A task that the back end proposes. */
export interface MaintenanceSuggestion {
  id: number;
  title: string;
  description?: string | null;
  address_id: number;
  address_name?: string | null;
  urgency?: IssueUrgency | null;
  /** The name can be shown as it is. */
  issue_report_type?: { name: string } | null;
  due_date?: string | null;
  photos?: { photo_url: string }[] | null;
  /** The asset that prompted the suggestion. */
  room_object?: RoomObject | null;
}
