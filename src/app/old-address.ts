/**
 * Today's address of an old link with its path behind "#": "/?a=1#/overview?propertyId=5" becomes
 * "/overview?propertyId=5&a=1". Null for any other address.
 */
export function currentAddress({ hash, search }: Pick<Location, 'hash' | 'search'>): string | null {
  if (!hash.startsWith('#/')) return null;
  // Leaves one slash: two would name another host.
  const path = hash.replace(/^#[/\\]+/, '/');
  const query = search.slice(1);
  return query ? `${path}${path.includes('?') ? '&' : '?'}${query}` : path;
}
