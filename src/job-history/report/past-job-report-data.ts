import type { MediaMetadata } from '~/checklists/shared/media-metadata';
import type { Invoice } from '~/models/invoice';
import type { JobBilling } from '~/models/job-billing';
import type { NewJobMedia } from '~/models/job-media';

type Text = string | null;

export interface StreetAddress {
  address1?: Text;
  address2?: Text;
  city?: Text;
  zip?: Text;
}

export interface ReportJob {
  homekeepers?: readonly { name: string; phone?: Text }[];
  is_private?: boolean;
  date?: string;
  start_time?: string;
  booking?: { bookable_service?: { name?: string } };
  job?: StreetAddress & {
    service_type_details?: { name?: string };
    state?: string;
    date?: string;
    start_time?: string;
  };
}

/** An update of a pro, or a message. */
export interface ReportEntry {
  type?: string;
  sent_at?: string;
  data?: { text?: string };
  content?: { text?: string; files?: readonly string[] };
}

export type ReportCaption = Pick<MediaMetadata, 'location' | 'displayDate'>;

export type ReportMedia = NewJobMedia & { metadata?: ReportCaption | null };

export interface ReportOption {
  name: string;
  notes?: Text;
  value_type?: Text;
  customer_value?: Text;
  value?: Text;
  json_value?: Text | string[];
  /** The photos or videos of the answer. */
  jsonValues?: readonly { value: string; metadata?: ReportCaption | null }[];
}

export interface ReportToDo {
  title: string;
  performance?: Text;
  customer_performance?: Text;
  options?: readonly ReportOption[];
}

export interface ReportRoom {
  name: string;
  icon?: Text;
  todos?: readonly ReportToDo[];
}

/** The content of the report of a past job. Missing parts are left out. Amounts are in cents. */
export interface PastJobReportData {
  job?: ReportJob;
  address?: StreetAddress;
  /** The property's time zone. */
  timezone?: Text;
  /** The private pro, and their bills. Each `amount` includes the fees. */
  pro?: { homekeeper: { first_name: string } };
  bills?: readonly Pick<Invoice, 'amount' | 'amount_due' | 'full_paid'>[];
  tips?: readonly { amount: number; proName?: string }[];
  parkingReimbursements?: readonly { amount: number; proName?: string }[];
  totalTipsValue?: number;
  billingInfo?: Partial<Pick<JobBilling, 'full_paid' | 'details'>> & { amountUsedSum?: number };
  activities?: readonly { updates: readonly ReportEntry[] }[];
  messages?: readonly ReportEntry[];
  beforePhotos?: readonly ReportMedia[];
  afterPhotos?: readonly ReportMedia[];
  rooms?: readonly ReportRoom[];
  proReportedDuration?: Text;
  fromStartDuration?: Text;
  /** `image` is null if the map could not be copied. */
  map?: { image: Text };
}
