/** A piece of a message: a text, a line break, or a list of further pieces. */
export interface MessagePart {
  type: string;
  value?: string | MessagePart[];
}

/** What the customer reads about a job that lacks a pro, and what they can do about it. */
export interface CleaningUpdatePageData {
  homekeeper?: { first_name: string; text: MessagePart[] } | null;
  concierge: { text: MessagePart[] } | null;
  /** The heading over the buttons. */
  call_to_action: string;
  /** The main button is "green". */
  buttons: { text: string; action: string; color: string; icon?: string }[];
}
