import type { PageValues } from '../navigation/page-params';

export interface ModalOptions {
  /** The name that screen readers say, usually the title, in English. */
  label: string;
  /** What the modal finds in its `PageParams`. */
  params?: PageValues;
  /** How it stands on a narrow window; on a wide one it is centred. */
  narrow?: 'centred' | 'sheet' | 'page';
  /** Any CSS width; the window's is the limit. */
  width?: string;
  /** `false` for what draws itself over the whole window, such as photos. */
  frame?: boolean;
  /** Whether a press beside it, Escape and the browser's back close it, with no result. */
  dismissible?: boolean;
  /** For a question that interrupts: the id of the element that asks it. */
  alert?: string;
  /** Closes the modal from outside, with no result. */
  closed?: AbortSignal;
}
