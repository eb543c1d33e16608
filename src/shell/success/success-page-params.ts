import type { Subject } from 'rxjs';

/** What the success page says, and where its buttons lead. */
export interface SuccessPageParams {
  /** The name of an icon; a check mark unless it is given. */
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
  /** One of these pages follows in place of `buttonRoute`, and this one stays below it. */
  customActionKey?: 'navigateToJobPage' | 'navigateToBillingHistory';
  /** The booking whose job "navigateToJobPage" opens. */
  bookingId?: number;
  /** A first choice above the other button. Modals only: pages are opened with plain data. */
  secondButtonText?: string;
  secondCustomAction?: () => unknown;
}
