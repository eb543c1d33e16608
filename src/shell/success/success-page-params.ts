import type { Subject } from 'rxjs';

/** What the success page says, and where its buttons lead. */
export interface SuccessPageParams {
  /** The name of an icon, for what is no success. Else there is a check mark. */
  icon?: string;
  header?: string;
  body?: string;
  /** A paragraph of its own below the body, after the bold label "Note:". */
  note?: string;
  /** "Go to Schedule" unless it is given. */
  buttonText?: string;
  /** The page that follows; the Overview unless it is given. */
  buttonRoute?: string;
  /** Hears when the button follows `buttonRoute`. Modals only. */
  actionSubject?: Subject<void>;
  /** In place of `buttonRoute`: the page that shows again where it lies below, else takes this one's place. */
  returnTo?: string;
  /** A first choice above the other button. Modals only: pages are opened with plain data. */
  secondButtonText?: string;
  secondCustomAction?: () => unknown;
}
