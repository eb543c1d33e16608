/** An entry of the menu in a page's header. */
export interface HeaderMenuItem {
  label: string;
  /** What the page gets when the entry is chosen. */
  action: string;
}
