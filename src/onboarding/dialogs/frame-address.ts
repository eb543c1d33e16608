/**
 * The address when it may be shown in a frame that runs scripts; null otherwise. A page of our own origin could lift
 * the restrictions of its frame.
 */
export function frameAddress(address: string | null | undefined): string | null {
  const url = address ? URL.parse(address) : null;
  return url?.protocol === 'https:' && url.origin !== location.origin ? url.href : null;
}
