import { signal } from '@angular/core';
import { writeToClipboard } from './write-to-clipboard';

export const COPY_FAILED = 'Could not copy to the clipboard.';

const SHOWN_MS = 3000;

/** Copies a text for a button that shows "Copied" beside itself for a moment. For a toast, use `copyToClipBoard`. */
export class CopyMark {
  private readonly shown = signal(false);
  private timer?: ReturnType<typeof setTimeout>;

  readonly isShown = this.shown.asReadonly();

  /** Resolves with whether copying has worked. */
  async copy(text: string): Promise<boolean> {
    const isCopied = await writeToClipboard(text).catch(() => false);
    this.clear();
    if (!isCopied) return false;
    this.shown.set(true);
    this.timer = setTimeout(() => this.clear(), SHOWN_MS);
    return true;
  }

  clear(): void {
    clearTimeout(this.timer);
    this.shown.set(false);
  }
}
