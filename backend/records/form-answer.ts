/** An answer to a service's booking form, with the question as it was asked. Part of a booking or pro request. */
export interface FormAnswer {
  template_input: {
    id?: number;
    type: 'text' | 'text_area' | 'select' | 'multiselect' | 'file' | 'files';
    label: string;
    image_url?: string | null;
    data: { type?: 'image' | 'images' };
  };
  /** A text, the address of a picture, a chosen option as `{ [key]: text }`, or a list of these. */
  data: { value: string | Record<string, string> | (string | Record<string, string>)[] };
}
