/** A question before something that can't be taken back. */
export interface Question {
  title: string;
  /** While this text is loading, the question is already shown, but can't be answered yet. */
  body?: string | Promise<string>;
  /** A text in place of `body`, with lists, bold words and links. */
  bodyMarkdown?: string;
  /** The name of an icon. */
  icon?: string;
  backText?: string;
  confirmText?: string;
  /** Whether the answer deletes, removes or blocks something: its button is red. */
  isDestructive?: boolean;
  /** If false, the buttons stand one above the other, for long texts. */
  sameRowButtons?: boolean;
  /** Runs while the question is shown. If it fails, the question says why, and can be answered again. */
  confirmAction?: () => unknown;
  /** Gets the reason if the action fails, for a page that shows it as well. */
  onFailure?: (message: string) => void;
  /** Offers to block the pro whom the question is about. */
  blockAction?: () => unknown;
  /** What else the person should know before blocking the pro. */
  blockNotice?: string | Promise<string>;
  /**
   * The check-out of the guests before the job, as text. The question then asks whether auto-schedule stays on for
   * them, and leaves the answer in local storage under "keepAutomaticBookingOn", for the action to take.
   */
  reservationDateTime?: string | Promise<string | undefined>;
}
