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

let library: Promise<GoogleAccounts> | undefined;

/** Google hears of the visitor only once they want to sign in with it. */
export function loadGoogleAccounts(): Promise<GoogleAccounts> {
  library ??= new Promise((resolve, reject) => {
    const script = document.createElement('script');
    script.onload = () => {
      const { google } = window as unknown as { google: { accounts: { id: GoogleAccounts } } };
      resolve(google.accounts.id);
    };
    script.onerror = () => {
      library = undefined;
      script.remove();
      reject(new Error('Google Identity Services not loaded'));
    };
    script.src = 'https://accounts.google.com/gsi/client';
    document.head.append(script);
  });
  return library;
}
