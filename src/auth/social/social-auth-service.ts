import { Injectable, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { environment } from '~/core/environment/environment';
import { ModalService } from '~/core/modal/modal-service';
import type { Identity } from '../token-service';
import { GoogleIdentity } from './google-identity';

export type SocialProvider = Identity['provider_name'];

const CLIENT_IDS: Record<SocialProvider, string> = {
  google: environment.google_web_client_id,
  apple: environment.apple_client_id,
};

/**
 * Asks Google or Apple who the person is. Without their client ids, a deployment offers no such sign-in; on the local
 * back end a small form stands in for them.
 */
@Injectable({ providedIn: 'root' })
export class SocialAuthService {
  private readonly modals = inject(ModalService);
  private readonly googleIdentity = inject(GoogleIdentity);
  private preparing?: Promise<void>;

  readonly providers = (['google', 'apple'] as const).filter(
    (provider) => CLIENT_IDS[provider] || environment.environment === 'local',
  );

  /** Null if the person changes their mind. */
  async identify(provider: SocialProvider): Promise<Identity | null> {
    if (!CLIENT_IDS[provider]) return this.askLocally(provider);
    try {
      return await (provider === 'apple' ? this.askApple() : this.askGoogle());
    } catch (error) {
      if (isCancellation(error)) return null;
      throw error;
    }
  }

  /** Makes the providers forget who has signed in on this device, as far as they allow it. */
  async logout(): Promise<void> {
    const { SocialLogin } = await import('@capgo/capacitor-social-login');
    await Promise.allSettled(this.providers.map((provider) => SocialLogin.logout({ provider })));
  }

  isNativePlatform(): boolean {
    return Capacitor.isNativePlatform();
  }

  private async askGoogle(): Promise<Identity | null> {
    const isApple = Capacitor.getPlatform() === 'ios';
    const token = this.isNativePlatform()
      ? await this.askGoogleNatively(isApple ? { scopes: ['email', 'profile'] } : {})
      : await this.googleIdentity.ask();
    if (token === null) return null;
    return {
      provider_name: 'google',
      provider_token: token,
      provider_client_id: isApple ? environment.google_ios_client_id : environment.google_web_client_id,
    };
  }

  private async askGoogleNatively(options: { scopes?: string[] }): Promise<string> {
    const plugin = await this.loadPlugin();
    const { result } = await plugin.login({ provider: 'google', options });
    if (result.responseType === 'offline')
      throw new Error('Google sign-in returned offline response, expected online mode');
    if (!result.idToken) throw new Error('Google sign-in failed');
    return result.idToken;
  }

  private async askApple(): Promise<Identity> {
    const plugin = await this.loadPlugin();
    const { result } = await plugin.login({ provider: 'apple', options: { scopes: ['email', 'name'] } });
    if (!result.idToken) throw new Error('Apple sign-in failed');
    const { givenName, familyName } = result.profile;
    return {
      provider_name: 'apple',
      provider_token: result.idToken,
      provider_client_id: await appleClientId(),
      ...(result.authorizationCode && { authorization_code: result.authorizationCode }),
      // Apple sends the name only at the first sign-in.
      ...(givenName && familyName && { first_name: givenName, last_name: familyName }),
    };
  }

  private async askLocally(provider: SocialProvider): Promise<Identity | null> {
    const token = await this.modals.open<string>(
      import('./local-identity-modal').then((file) => file.LocalIdentityModal),
      { label: 'Who are you?', params: { provider }, width: '380px', narrow: 'sheet' },
    );
    return token ? { provider_name: provider, provider_token: token, provider_client_id: 'local' } : null;
  }

  private async loadPlugin() {
    const { SocialLogin } = await import('@capgo/capacitor-social-login');
    this.preparing ??= SocialLogin.initialize({
      google: {
        webClientId: environment.google_web_client_id,
        iOSClientId: environment.google_ios_client_id,
        mode: 'online',
      },
      apple: {
        clientId: await appleClientId(),
        redirectUrl: Capacitor.getPlatform() === 'ios' ? '' : environment.apple_redirect_uri,
        useProperTokenExchange: true,
      },
    });
    await this.preparing.catch((error: unknown) => {
      // The sign-in goes on without the preparation, and the next one prepares anew.
      this.preparing = undefined;
      console.error('Failed to initialize social login:', error);
    });
    return SocialLogin;
  }
}

/** On iOS, Apple knows the application by its own id. */
async function appleClientId(): Promise<string> {
  if (Capacitor.getPlatform() !== 'ios') return environment.apple_client_id;
  const { App } = await import('@capacitor/app');
  return (await App.getInfo()).id;
}

function isCancellation(error: unknown): boolean {
  const { code, message } = error as { code?: unknown; message?: unknown };
  return code === 'USER_CANCELLED' || /cancell?ed|popup_closed/i.test(String(message));
}
