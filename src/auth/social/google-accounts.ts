import { loadScript } from '~/core/util/load-script';

/** The part of Google's library for web pages that is used here. */
export interface GoogleAccounts {
  initialize(options: {
    client_id: string;
    callback: (answer: { credential?: string }) => void;
    auto_select: boolean;
    cancel_on_tap_outside: boolean;
  }): void;
  prompt(listener: (moment: PromptMoment) => void): void;
  renderButton(
    place: HTMLElement,
    look: { theme: 'outline'; size: 'large'; text: 'signin_with'; width: number },
  ): void;
}

interface PromptMoment {
  isNotDisplayed(): boolean;
  isSkippedMoment(): boolean;
  isDismissedMoment(): boolean;
  getDismissedReason(): string;
}

/** Call this only when a visitor wants to sign in with Google: it tells Google about the visitor. */
export async function loadGoogleAccounts(): Promise<GoogleAccounts> {
  // Not translated: for developers.
  await loadScript('https://accounts.google.com/gsi/client', 'Google Identity Services not loaded');
  const { google } = window as unknown as { google: { accounts: { id: GoogleAccounts } } };
  return google.accounts.id;
}
