const SIGNED = /[?&](?:x-(?:amz|goog)-signature|signature|sig)=/i;

/** Adds the present time to an address. So a photo that was replaced under its old address is loaded anew. */
export function photoAddress(src: string): string {
  // A signed address is valid only as it is, and a photo in memory is always the newest.
  if (!src || /^(?:data|blob):/.test(src) || SIGNED.test(src)) return src;
  return `${src}${src.includes('?') ? '&' : '?'}v=${Date.now()}`;
}
