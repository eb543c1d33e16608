export type ToDoMark = 'performed' | 'not_performed' | null;

/** A custom field of a to-do, with what was entered on the job. */
export interface ToDoOption {
  id: number;
  /** The kind of field: "Text Area", "Select", "Checkbox(es)", "Count", "Take Inventory", "Take Photo" … */
  name: string;
  /** The field's label. */
  notes?: string | null;
  required?: boolean;
  /** The choices. Older records have a single text, with commas. */
  allowed_values?: (string | { value?: string; viewValue?: string } | null)[] | string | null;
  value_type?: string | null;
  /** The pro's entry is in `value` or in `json_value`. */
  value?: string | null;
  json_value?: string | string[] | null;
  /** The customer's correction of the entry; for photos a list, as JSON. */
  customer_value?: string | null;
}

export interface JobToDo {
  id: number;
  /** Names the to-do in a rating of the job. */
  job_task_id: number;
  title: string;
  note?: string | null;
  important?: boolean;
  /** The pro's mark, and the customer's correction of it. */
  performance: ToDoMark;
  customer_performance: ToDoMark;
  options?: ToDoOption[] | null;
}

/** A room of a job's checklist. */
export interface JobToDoRoom {
  id: number;
  name: string;
  category: string | null;
  todos: JobToDo[];
  /** Whether the room's answers can no longer be corrected. */
  complete?: boolean;
  before_after_photos?: { photo_url: string }[];
  /** Added by `buildRoomIcons`. */
  icon?: string | null;
}
