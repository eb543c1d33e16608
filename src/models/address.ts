import type { CustomValues } from './custom-values';
import type { PhotoNote } from './photo-note';
import type { Plan } from './plan';

/** A property of the account. Only some of the lists send the optional fields. */
export interface Address {
  id: number;
  /** The street line. */
  address1: string;
  /** The unit. */
  address2: string | null;
  city: string;
  zip: string;
  add_state: string;
  /** Two letters. */
  country_code: string;
  latitude: number | null;
  longitude: number | null;
  /** The account's name for the property. */
  address_name: string | null;
  /** The colour of the tag: "#" and six hex digits. */
  color: string | null;
  region_id: number;
  /** For all dates at the property. */
  timezone: string;
  state: string;

  integration?: { name: string; state: 'active' | 'paused' | 'inactive' } | null;
  default_address_task_list_state?: string | null;
  address_automatic_booking_setting?: AutomaticBookingSetting | null;
  description?: string | null;
  property_type?: string | null;
  year_built?: number | null;
  bed_count?: number | null;
  bath_count?: number | null;
  living_area_sqft?: number | null;
  lot_size_sqft?: number | null;
  /** The web address of the 3D floor plan. */
  usdz_url?: string | null;
  wifi_network?: string | null;
  wifi_password?: string | null;

  // Only in the detailed list and in single reads.
  home_access?: string | null;
  home_close?: string | null;
  paid_parking?: boolean | null;
  /** "street", "myspot" or "guest"; "meter" or "paidlot" if parking costs money. */
  parking_spot?: string | null;
  parking_pay_with?: 'cash' | 'card' | null;
  /** In cents. */
  max_parking_cost?: number | null;
  parking_notes?: string | null;
  photo_notes?: PhotoNote[];
  plans?: Plan[];
  /** What the cards of the property say about its plan. */
  formatted_plan_with_weekdays_and_times?: string | null;
  plan_frequency?: string | null;
  plan_type?: string | null;
  service_type?: string | null;
  is_private?: boolean;
  team?: { id: number; name: string } | null;

  /** Jobs that a pro has dropped out of, and that still lack one. Only in single reads. */
  lost_jobs?: { booking_id: number; date: string; service_type_key: string }[];

  // Only in single reads.
  plan?: Plan | null;
  custom_fields?: CustomValues;
}

/** A property with the jobs and counts that the Overview shows. */
export interface AddressSummary extends Address {
  next_job: { id: number; date: string; is_private: boolean } | null;
  last_job: { id: number; date: string; is_private: boolean } | null;
  unpaid_invoices_count: number;
  maintenance_due_next_month_count: number;
  low_inventory_count: number;
  open_issues_count: number;
}

export interface AutomaticBookingSetting {
  id: number;
  automatic_booking_enabled: boolean;
  booking_cancellation_strategy: string | null;
  /** "HH:mm". */
  booking_start_time_no_earlier_than: string | null;
  booking_end_time_no_later_than: string | null;
  book_when_days_left_to_check_in_date_is_within: number | null;
  max_days_to_perform_job_after_checkout: number | null;
  required_team_service: { key: string; name: string } | null;
}
