/** The part of Google's library for web pages that is used here. */
export interface GoogleAccounts {
  initialize(options: { client_id: string; callback: (answer: { credential: string }) => void }): void;
  prompt(listener: (moment: PromptMoment) => void): void;
  renderButton(place: HTMLElement, look: { type: 'standard'; size: 'large'; width: number }): void;
}

interface PromptMoment {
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
      reject(new Error('The sign-in with Google could not be loaded'));
    };
    script.src = 'https://accounts.google.com/gsi/client';
    document.head.append(script);
  });
  return library;
}
