import { Injectable, signal } from '@angular/core';

/** What the cards of an editor share, besides the draft. */
@Injectable()
export class EditorState {
  /** Whether "Publish" was pressed. From then on, missing values show an error. */
  readonly submitted = signal(false);
  /** The input key of the text area that was last focused. Outputs are offered below text areas with this key. */
  readonly focusedKey = signal('');
  /** The search text of all step choosers. */
  readonly searchText = signal('');
  readonly errorMessage = signal('');
}
