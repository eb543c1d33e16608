const SAFE_PROTOCOLS = ['http:', 'https:', 'mailto:', 'tel:', 'sms:'];

/** The full address if it leads to a page, a mail or a call; null for any address that could run code here. */
export function safeAddress(address: string): string | null {
  try {
    const url = new URL(address, document.baseURI);
    // In the phone app, the application's own pages have a protocol of their own.
    return SAFE_PROTOCOLS.includes(url.protocol) || url.protocol === location.protocol ? url.href : null;
  } catch {
    return null;
  }
}
