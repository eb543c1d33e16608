/** Whether `address` means the page that was opened at `opened`. Without a query, `address` fits any query. */
export function leadsTo(address: string, opened: string): boolean {
  const wanted = new URL(address, location.origin);
  const { pathname, search } = new URL(opened, location.origin);
  return wanted.pathname === pathname && (!wanted.search || wanted.search === search);
}
