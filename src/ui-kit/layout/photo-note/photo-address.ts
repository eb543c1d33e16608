const SIGNED = /[?&](?:x-(?:amz|goog)-signature|signature|sig)=/i;

/** The address with the moment in it, so that a photo stored anew under its old address is loaded anew. */
export function photoAddress(src: string): string {
  // A signed address is valid only as it is, and what lies in memory is always the newest.
  if (!src || /^(?:data|blob):/.test(src) || SIGNED.test(src)) return src;
  return `${src}${src.includes('?') ? '&' : '?'}v=${Date.now()}`;
}
