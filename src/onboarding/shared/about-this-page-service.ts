import { Injectable, inject, signal } from '@angular/core';
import { AccountMetadata } from '~/core/session/account-metadata';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { INTRODUCED_PAGES, type IntroducedPage } from '../introduced-page';

const DATA = 'aboutThisPageData';
const METADATA_KEY = 'aboutThisPage.data';
/** What the account keeps under the key above is read under this one. */
export const INTRODUCED_PAGES_KEY = `external.${METADATA_KEY}`;

/** Whether each page still introduces itself. Pages that came later are missing: they do. */
type Flags = ReadonlyMap<string, boolean>;

/**
 * Which pages still show an example under a few words about themselves. Each does until somebody has dismissed it,
 * on whichever device. The answer follows that: see `pageExample`.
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

  /** Whether the account is one to which pages introduce themselves, or once did. */
  hasIntroductions(): boolean {
    return this.read().size > 0;
  }

  /** For a new account. The others know their way around. */
  introduceAll(): void {
    this.keep(new Map(INTRODUCED_PAGES.map((page) => [page, true])));
  }

  /** Takes over what a new account has dismissed on its other devices: the text that it keeps, if any. */
  follow(accountCopy: string | null): void {
    if (!this.read().size) this.introduceAll();
    this.keep(merge(this.read(), parse(accountCopy)));
  }

  /** A group manager without a property, who reads on each page who can give them one. */
  private waitsForProperty(): boolean {
    return this.viewer.isMember() && this.viewer.hasProperties() === false;
  }

  /** At once on this device. Rejects when the account could not keep it; the next time makes up for that. */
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

/** Of "schedule:true,messages:false". */
function parse(text: string | null): Flags {
  const pairs = text?.split(',').map((pair) => pair.split(':').map((part) => part.trim())) ?? [];
  return new Map(pairs.flatMap(([page, value]) => (page && value ? [[page, value !== 'false']] : [])));
}

function format(flags: Flags): string {
  return Array.from(flags, ([page, isShown]) => `${page}:${isShown}`).join(',');
}

/** Dismissed once is dismissed for good. */
function merge(one: Flags, other: Flags): Flags {
  const pages = [...one.keys(), ...other.keys()];
  return new Map(pages.map((page) => [page, one.get(page) !== false && other.get(page) !== false]));
}
