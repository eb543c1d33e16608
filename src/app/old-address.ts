/**
 * Old links hold their path behind "#": "/?a=1#/overview?propertyId=5" is "/overview?propertyId=5&a=1" today.
 * Null for an address that holds none there.
 */
export function currentAddress({ hash, search }: Pick<Location, 'hash' | 'search'>): string | null {
  if (!hash.startsWith('#/')) return null;
  // More slashes would name another host.
  const path = hash.replace(/^#[/\\]+/, '/');
  const query = search.slice(1);
  return query ? `${path}${path.includes('?') ? '&' : '?'}${query}` : path;
}
