import { Injectable, inject } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { ModalService } from '~/core/modal/modal-service';
import { type GoogleAccounts, loadGoogleAccounts } from './google-accounts';

/** Signs in with Google in a web page: by the browser's prompt, or else by Google's own button. */
@Injectable({ providedIn: 'root' })
export class GoogleIdentity {
  private readonly modals = inject(ModalService);

  /** The identity token, or null if the person changes their mind. */
  async ask(): Promise<string | null> {
    const google = await loadGoogleAccounts();
    const answer = new Promise<string>((resolve, reject) =>
      google.initialize({
        client_id: environment.google_web_client_id,
        callback: ({ credential }) =>
          credential ? resolve(credential) : reject(new Error('No credential returned')),
        auto_select: false,
        cancel_on_tap_outside: false,
      }),
    );
    const outcome = await Promise.race([this.prompt(google), answer.then(() => 'answered' as const)]);
    if (outcome === 'dismissed') return null;
    return outcome === 'answered' ? answer : this.showButton(google, answer);
  }

  private prompt(google: GoogleAccounts): Promise<'answered' | 'dismissed' | 'not shown'> {
    return new Promise((resolve) =>
      google.prompt((moment) => {
        if (moment.isNotDisplayed() || moment.isSkippedMoment()) resolve('not shown');
        else if (moment.isDismissedMoment())
          resolve(moment.getDismissedReason() === 'credential_returned' ? 'answered' : 'dismissed');
      }),
    );
  }

  private async showButton(google: GoogleAccounts, answer: Promise<string>): Promise<string | null> {
    const closing = new AbortController();
    const closed = this.modals.open(
      import('./google-button-modal').then((file) => file.GoogleButtonModal),
      { label: 'Sign in with Google', params: { google }, width: '340px', closed: closing.signal },
    );
    return Promise.race([answer, closed.then(() => null)]).finally(() => closing.abort());
  }
}
