import { environment } from '../environment/environment';

/** Whether a request goes to the back end or to the page's own server, and may carry the sign-in token. */
export function isBackEndAddress(address: string): boolean {
  const origin = new URL(address, document.baseURI).origin;
  return [location.origin, originOf(environment.api_url), originOf(environment.api_secure)].includes(origin);
}

function originOf(address: string): string {
  return new URL(address, document.baseURI).origin;
}
