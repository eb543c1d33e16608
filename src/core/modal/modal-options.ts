import type { PageValues } from '../navigation/page-params';

export interface ModalOptions {
  /** The name for screen readers, usually the title, in English. */
  label: string;
  /** The values of the modal's `PageParams`. */
  params?: PageValues;
  /** How the modal stands on a narrow window. On a wide one it is centred. */
  narrow?: 'centred' | 'sheet' | 'page';
  /** Any CSS width, up to the window's. */
  width?: string;
  /** `false` for content that fills the window by itself, such as photos. */
  frame?: boolean;
  /** Whether a press beside the modal, Escape and Back close it, with no result. */
  dismissible?: boolean;
  /** For a question that interrupts: the id of the element with its text. */
  alert?: string;
  /** Closes the modal from outside, with no result. */
  closed?: AbortSignal;
}
