import type { AddressRoom } from './address-room';
import type { ConciergeItem } from './concierge-item';
import type { CustomValues } from './custom-values';
import type { CustomerMember } from './customer-member';
import type { MaintenancePlan } from './maintenance-plan';
import type { RoomObject } from './room-object';

export type IssueUrgency = 'low' | 'normal' | 'high' | 'emergency';
export type IssueStatus = 'reported' | 'approved' | 'in_progress' | 'done';

/** A maintenance task. */
export interface IssueReport {
  id: number;
  title: string | null;
  description: string | null;
  status: IssueStatus;
  urgency: IssueUrgency;
  /** Null if the task belongs to the account as a whole. */
  address_id: number | null;
  issue_report_type: IssueReportType | null;
  type_display_name: string | null;
  reporter_id: number | null;
  reporter_name: string | null;
  /** The task's place in the board's column. */
  display_order: number;
  assigned_to_concierge: boolean;
  /** ISO dates or date-times. */
  due_date: string | null;
  created_at: string;
  resolved_at: string | null;
  archived_at: string | null;
  issue_report_photos?: IssueReportPhoto[];
  custom_fields?: CustomValues | null;

  // Fields that are only sent on request.
  members?: Linked<CustomerMember>[];
  bookings?: Linked<LinkedBooking>[];
  room_objects?: Linked<RoomObject>[];
  activities?: IssueReportActivity[];
  concierge_items?: ConciergeItem[];
  maintenance_plans?: MaintenancePlan[];
  room?: AddressRoom | null;
}

export function isOpenIssue({ status, archived_at }: IssueReport): boolean {
  return status !== 'done' && !archived_at;
}

export interface IssueReportType {
  id: number;
  /** In snake case. */
  name: string;
}

/** A record with the id of its link to the task. */
export type Linked<T> = T & { attachment_id: number };

export interface LinkedBooking {
  id: number;
  start_datetime_local?: string;
  job_data?: {
    id: number;
    is_private?: boolean;
    service_name?: string | null;
    service_icon_url?: string | null;
    start_datetime_local?: string;
    job_progress?: string | null;
    homekeeper_jobs?: { homekeeper?: { name?: string | null } | null }[] | null;
  } | null;
}

/** A job (by its booking's id), a user or an item. */
export interface Attachable {
  attachable_type: 'Booking' | 'CustomerMember' | 'RoomObject';
  attachable_id: number;
}

export interface IssueReportAttachment extends Attachable {
  issue_report_id: number;
}

export interface IssueReportPhoto {
  id: number;
  /** A web address, or the key of the upload. */
  photo_url: string;
  /** The file's name. */
  description: string | null;
}

/** An entry of a task's feed. */
export interface IssueReportActivity {
  id: number;
  /** "comment", "create_file", "delete_file", "create_attachment", "delete_attachment", or a change of fields. */
  activity_type: string;
  /** The back end's own text. */
  description: string;
  data: {
    content?: string | null;
    old_params?: Record<string, unknown> | null;
    new_params?: Record<string, unknown> | null;
    attachable_type?: string;
    attachable_id?: number;
    file_id?: number;
    photo_id?: number;
    issue_report_photo_id?: number;
  };
  by_user: { id: number; first_name: string; last_name: string } | null;
  created_at: string;
}
