import { Injectable, computed, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, fromEvent, merge } from 'rxjs';

const TOKEN = 'vesk_token';
const TOKEN_TYPE = 'vesk_token_type';
const GUEST = 'isGuestAccount';

/** The sign-in that the device keeps. `Auth` stores and removes it; the HTTP layer and live events use it. */
@Injectable({ providedIn: 'root' })
export class AuthState {
  private readonly stored = signal(readStored());
  private readonly changes = new Subject<void>();
  /** Headers "Authorization" of accounts that have left this document. */
  private readonly former = new Set<string>();

  readonly signedIn = computed(() => this.stored().token !== null && this.stored().type !== null);
  /** Whether the person looks around with a made-up e-mail address. */
  readonly isGuest = computed(() => this.signedIn() && this.stored().isGuest);
  /** Whether the person has not said who they are yet: a guest, or a visitor without an account. */
  readonly isAnonymous = computed(() => !this.signedIn() || this.isGuest());
  readonly token = computed(() => this.stored().token);
  /** The header "Authorization"; null for a visitor. */
  readonly authorization = computed(() => {
    const { token, type } = this.stored();
    return token && type ? `${type} ${token}` : null;
  });

  /**
   * Whether the back end no longer accepts the token. The page then waits, out of sight, until the user signs in again.
   */
  readonly hasEnded = signal(false);

  /** Emits when another tab has signed in or out. This tab keeps its own token, as it shows that account's data. */
  readonly changedElsewhere = this.changes.asObservable();

  constructor() {
    // On "pageshow", too: a document from the browser's memory has missed the events.
    merge(fromEvent(window, 'storage'), fromEvent(window, 'pageshow'))
      .pipe(takeUntilDestroyed())
      .subscribe(() => (readStored().token === this.token() ? this.refresh() : this.changes.next()));
  }

  store(token: string, type: string, isGuest = false): void {
    localStorage.setItem(TOKEN, token);
    localStorage.setItem(TOKEN_TYPE, type);
    this.setGuest(isGuest);
    this.hasEnded.set(false);
  }

  remove(): void {
    for (const key of [TOKEN, TOKEN_TYPE, GUEST]) localStorage.removeItem(key);
    this.refresh();
  }

  setGuest(isGuest: boolean): void {
    localStorage.setItem(GUEST, String(isGuest));
    this.refresh();
  }

  /** Notes that the account leaves the device: late answers to its requests must not bring the account back. */
  endAccount(): void {
    const authorization = this.authorization();
    if (authorization) this.former.add(authorization);
  }

  /** Whether a request with this header was sent for an account that has left. */
  isFormer(authorization: string | null): boolean {
    return authorization !== null && this.former.has(authorization);
  }

  /** Call this after local storage was changed directly. */
  refresh(): void {
    this.stored.set(readStored());
  }
}

function readStored() {
  return {
    token: localStorage.getItem(TOKEN),
    type: localStorage.getItem(TOKEN_TYPE),
    isGuest: localStorage.getItem(GUEST) === 'true',
  };
}
