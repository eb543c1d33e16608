import type { Subject } from 'rxjs';

/** What the success page says, and where its buttons lead. */
export interface SuccessPageParams {
  /** The name of an icon, if the action did not succeed. By default, a check mark is shown. */
  icon?: string;
  header?: string;
  body?: string;
  /** A paragraph of its own below the body, after the bold label "Note:". */
  note?: string;
  /** The text of the button, by default "Go to Schedule". */
  buttonText?: string;
  /** What the button opens, by default the Overview. */
  buttonRoute?: string;
  /** Emits when the button opens `buttonRoute`. Modals only. */
  actionSubject?: Subject<void>;
  /** Replaces `buttonRoute`: if this page lies below, the button goes back to it. */
  returnTo?: string;
  /** An extra button above the usual one. Only for modals: a page's parameters can't hold `secondCustomAction`. */
  secondButtonText?: string;
  secondCustomAction?: () => unknown;
}
