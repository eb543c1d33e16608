/** The photos or videos that pros take of a job. */
export type RemoteInspectionState =
  | 'photo'
  | 'video'
  | 'before_photo_only'
  | 'after_photo_only'
  | 'before_video_only'
  | 'after_video_only'
  | 'inactive';

/** Makes a list the default of some jobs; `checklists/default-keys.ts` knows the forms of the key. */
export interface DefaultListSetting {
  key: string;
  /** The only service for which the list is the default. Null if it is the default for all services. */
  service_name?: string | null;
}

/** A checklist. */
export interface ToDoList {
  id: number;
  title: string;
  description: string | null;
  before_after_photos_state: RemoteInspectionState | null;
  /** Whether a job can only be completed once all custom fields are filled in. */
  block_complete_on_missing_fields: boolean;
  /** The jobs for which this list is the default. */
  default_list_settings?: DefaultListSetting[] | null;
  /** The property that the list was made for. */
  address_id?: number | null;
  /** The properties where the list is used. */
  address_ids?: number[] | null;
  /** The property's name, if the list is used at only one; `address_names` has the names of several. */
  address_name?: string | null;
  address_names?: (string | null)[];
  state?: string;
  is_customer_list?: boolean;
  is_template?: boolean;
}

/** A coming job that uses a list. */
export interface AppliedJob {
  id: number;
  date: string;
}
