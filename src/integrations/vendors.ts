import { environment } from '~/core/environment/environment';

export interface Credentials {
  baseURL: string;
  accountId: string;
  apiKey: string;
}

/** A vendor's own page, on which the person signs in and allows the connection. */
export interface SignIn {
  /** The vendor's name in the address to which its page returns. */
  key: 'ownerrez' | 'smoobu' | 'hospitable' | 'remotelock';
  /** The path and query of the page, without the state. */
  request(wish: { clientId: string; portal: string; isPhoneApp: boolean }): string;
}

interface Vendor {
  /** The credentials that the vendor needs, with their labels. */
  fields?: Partial<Credentials>;
  /** The credentials as the back end expects them. */
  data?(entered: Credentials): object;
  signIn?: SignIn;
}

const KEY_ONLY: Vendor = { fields: { apiKey: 'API Key' }, data: ({ apiKey }) => ({ api_key: apiKey }) };

/** How to connect each vendor directly, by its name in the catalogue. Vendors missing here need no credentials. */
export const VENDORS: Partial<Record<string, Vendor>> = {
  Hostify: KEY_ONLY,
  Beds24: KEY_ONLY,
  Lodgify: KEY_ONLY,
  Doorloop: KEY_ONLY,
  Hostaway: {
    fields: { accountId: 'Account ID', apiKey: 'API Key' },
    data: ({ accountId, apiKey }) => ({ client_id: accountId, client_secret: apiKey }),
  },
  Guesty: { fields: { apiKey: 'Guesty API Key' }, data: ({ apiKey }) => ({ integration_token: apiKey }) },
  'Host Tools': {
    fields: { apiKey: 'API Access Token' },
    data: ({ apiKey }) => ({ api_access_token: apiKey }),
  },
  Buildium: {
    fields: { baseURL: 'Base URL', accountId: 'Client ID', apiKey: 'Secret' },
    data: ({ baseURL, accountId, apiKey }) => ({
      base_url: baseURL,
      credentials: { clientId: accountId, secret: apiKey },
    }),
  },
  Stays: {
    fields: { baseURL: 'URL', accountId: 'Login', apiKey: 'Password' },
    data: ({ baseURL, accountId, apiKey }) => ({ url: baseURL, login: accountId, password: apiKey }),
  },
  OwnerRez: {
    signIn: {
      key: 'ownerrez',
      request: ({ clientId }) => `/oauth/authorize?response_type=code&client_id=${clientId}`,
    },
  },
  Smoobu: {
    signIn: {
      key: 'smoobu',
      request: ({ clientId }) => `/en/oauth/authorize?client_id=${clientId}&response_type=code`,
    },
  },
  Hospitable: {
    signIn: {
      key: 'hospitable',
      request: ({ clientId, portal, isPhoneApp }) => {
        const back = isPhoneApp ? 'app://authorization/hospitable' : `${portal}?integrationType=hospitable`;
        return `/oauth/authorize?client_id=${clientId}&response_type=code&redirect_uri=${encodeURIComponent(back)}`;
      },
    },
  },
  RemoteLock: {
    signIn: {
      key: 'remotelock',
      // This vendor expects the return address without encoding.
      request: ({ clientId, portal }) =>
        `/oauth/authorize?client_id=${clientId}&redirect_uri=${portal}?integrationType=remotelock&response_type=code`,
    },
  },
};

export function vendorOfKey(key: string): { name: string; signIn: SignIn } | undefined {
  const [name, vendor] = Object.entries(VENDORS).find(([, vendor]) => vendor?.signIn?.key === key) ?? [];
  return name && vendor?.signIn ? { name, signIn: vendor.signIn } : undefined;
}

/** If no address is configured, the local back end plays the vendor. */
export function vendorAddress({ key }: SignIn): string {
  return (environment[`${key}_url`] || `${environment.api_url}local/partner/${key}`).replace(/\/$/, '');
}

export function vendorDomain(signIn: SignIn): string {
  return new URL(vendorAddress(signIn)).host;
}
