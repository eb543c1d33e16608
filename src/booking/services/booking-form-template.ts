/** The questions that a service asks when it is booked. */
export interface BookingFormTemplate {
  id: number;
  inputs: BookingFormInput[];
}

export interface BookingFormInput {
  id: number;
  /** "text", "text_area", "select", "multi_select"; for pictures "file" or "files". */
  type: string;
  label: string;
  is_required: boolean;
  data: { type?: 'image' | 'images'; options?: BookingFormOption[] } | null;
}

export interface BookingFormOption {
  key: string;
  label: string;
  /** Empty for "Other", whose text the person types. */
  value: string | null;
}
