import { Injectable, signal } from '@angular/core';

/** What the cards of one editor share beside the draft. */
@Injectable()
export class EditorState {
  /** Publish was pressed: what is missing says so from now on. */
  readonly submitted = signal(false);
  /** The input key of the text area that had the focus last. Outputs are offered below those with this key. */
  readonly focusedKey = signal('');
  /** One for all choosers. */
  readonly searchText = signal('');
  readonly errorMessage = signal('');
}
