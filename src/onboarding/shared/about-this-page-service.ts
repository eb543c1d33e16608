import { Injectable, inject, signal } from '@angular/core';
import { AccountMetadata } from '~/core/session/account-metadata';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { INTRODUCED_PAGES, type IntroducedPage } from '../introduced-page';

const DATA = 'aboutThisPageData';
const METADATA_KEY = 'aboutThisPage.data';
/** The key for reading what the account saves under the key above. */
export const INTRODUCED_PAGES_KEY = `external.${METADATA_KEY}`;

/** Whether each page still introduces itself. Missing pages are new, and still do. */
type Flags = ReadonlyMap<string, boolean>;

/**
 * Knows which pages still introduce themselves with an example. Each page does until the person dismisses its card, on
 * any device. The answers are reactive: see `pageExample`.
 */
@Injectable({ providedIn: 'root' })
export class AboutThisPageService {
  private readonly metadata = inject(AccountMetadata);
  private readonly authState = inject(AuthState);
  private readonly viewer = inject(Viewer);
  private readonly changes = signal(0);

  isShown(page: IntroducedPage): boolean {
    const flags = this.read();
    return flags.size > 0 && flags.get(page) !== false && !this.waitsForProperty();
  }

  /** Whether pages introduce themselves to this account, or once did. */
  hasIntroductions(): boolean {
    return this.read().size > 0;
  }

  /** For a new account. People with an older one know the application. */
  introduceAll(): void {
    this.keep(new Map(INTRODUCED_PAGES.map((page) => [page, true])));
  }

  /** Takes over what the person dismissed on other devices. `accountCopy` is the text the account keeps, if any. */
  follow(accountCopy: string | null): void {
    if (!this.read().size) this.introduceAll();
    this.keep(merge(this.read(), parse(accountCopy)));
  }

  /** Whether the user is a group manager without a property. Each page tells them who can give them one. */
  private waitsForProperty(): boolean {
    return this.viewer.isMember() && this.viewer.hasProperties() === false;
  }

  /** Hides the introduction at once. Rejects if the account could not save this; the next `dismiss` saves it, too. */
  async dismiss(page: IntroducedPage): Promise<void> {
    if (!this.isShown(page)) return;
    this.keep(new Map([...this.read(), [page, false]]));
    if (!this.authState.signedIn()) return;
    this.follow(await this.metadata.getValue(INTRODUCED_PAGES_KEY));
    await this.metadata.addMetadata(METADATA_KEY, format(this.read()));
  }

  private read(): Flags {
    this.changes();
    return parse(localStorage.getItem(DATA));
  }

  private keep(flags: Flags): void {
    localStorage.setItem(DATA, format(flags));
    this.changes.update((count) => count + 1);
  }
}

/** Reads "schedule:true,messages:false". */
function parse(text: string | null): Flags {
  const pairs = text?.split(',').map((pair) => pair.split(':').map((part) => part.trim())) ?? [];
  return new Map(pairs.flatMap(([page, value]) => (page && value ? [[page, value !== 'false']] : [])));
}

function format(flags: Flags): string {
  return Array.from(flags, ([page, isShown]) => `${page}:${isShown}`).join(',');
}

/** What was dismissed on one device stays dismissed. */
function merge(one: Flags, other: Flags): Flags {
  const pages = [...one.keys(), ...other.keys()];
  return new Map(pages.map((page) => [page, one.get(page) !== false && other.get(page) !== false]));
}
