/** The address if it may be opened. Null for all but https. */
export function httpsAddress(address: string | null | undefined): string | null {
  try {
    const { protocol, href } = new URL(address ?? '');
    return protocol === 'https:' ? href : null;
  } catch {
    return null;
  }
}

/** The page with this path on a web site. Null if the path leads out of the site. */
export function pageOnSite(site: string, path: string | null | undefined): string | null {
  const base = httpsAddress(site.replace(/\/*$/, '/'));
  const page = base && path ? httpsAddress(base + path.replace(/^\/+/, '')) : null;
  return base && page?.startsWith(base) ? page : null;
}
