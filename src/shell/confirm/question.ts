/** What a person is asked before something happens that can't be taken back. */
export interface Question {
  title: string;
  /** Where it has to be read first, the question stands at once, and is answered when the text is there. */
  body?: string | Promise<string>;
  /** In place of `body`, with lists, bold words and links. */
  bodyMarkdown?: string;
  /** The name of an icon. */
  icon?: string;
  backText?: string;
  confirmText?: string;
  /** Something is deleted, removed or blocked: the answer that does it is red. */
  isDestructive?: boolean;
  /** The buttons stand one above the other where their texts are long. */
  sameRowButtons?: boolean;
  /** Runs while the question stands. When it fails, the question says why, and can be answered again. */
  confirmAction?: () => unknown;
  /** Hears why the action has failed, for a page that says so as well. */
  onFailure?: (message: string) => void;
  /** Offers to block the pro whom the question is about. */
  blockAction?: () => unknown;
  /**
   * The check-out of the guests before the job, as text. The question then asks whether auto-schedule stays on for
   * them, and leaves the answer in local storage under "keepAutomaticBookingOn", for the action to take.
   */
  reservationDateTime?: string | Promise<string | undefined>;
}
