/**
 * Returns the address if a frame that runs scripts may show it, otherwise null. A page of our own origin could remove
 * the restrictions of its frame.
 */
export function frameAddress(address: string | null | undefined): string | null {
  const url = address ? URL.parse(address) : null;
  return url?.protocol === 'https:' && url.origin !== location.origin ? url.href : null;
}
