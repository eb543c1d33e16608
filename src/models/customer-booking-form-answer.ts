/** A chosen option, under its own key. */
export type ChosenOption = Record<string, string>;

/** An answer to a service's booking form, with its question. */
export interface CustomerBookingFormAnswer {
  template_input: {
    id?: number;
    /** "text", "text_area", "select", "multiselect", "file" or "files". */
    type: string;
    label: string;
    image_url?: string | null;
    /** What kind of file was asked for: "image" or "images". */
    data?: { type?: string } | null;
  };
  /** A text, a picture's address or an option; or a list of addresses or options. */
  data: { value?: string | ChosenOption | (string | ChosenOption)[] | null };
}
