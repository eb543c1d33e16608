/** The questions that a service asks before it is booked. */
export interface BookingFormTemplate {
  id: number;
  inputs: BookingFormInput[];
}

export interface BookingFormInput {
  id: number;
  /** "text", "text_area", "select" or "multi_select". For pictures "file" or "files". */
  type: string;
  label: string;
  is_required: boolean;
  data: { type?: 'image' | 'images'; options?: BookingFormOption[] } | null;
}

export interface BookingFormOption {
  key: string;
  label: string;
  /** Empty for "Other", for which the person types a text. */
  value: string | null;
}
