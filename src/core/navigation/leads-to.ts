/** Whether an address means the page that was opened at the other one. Without a query it means it with any. */
export function leadsTo(address: string, opened: string): boolean {
  const wanted = new URL(address, location.origin);
  const { pathname, search } = new URL(opened, location.origin);
  return wanted.pathname === pathname && (!wanted.search || wanted.search === search);
}
