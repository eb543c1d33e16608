/** An icon at the right of a page's header. */
export interface HeaderIconItem {
  /** The page gets this id when the icon is pressed. */
  id: string;
  icon: string;
  tooltip?: string;
  /** With a label the icon is drawn as a small button. */
  label?: string;
}
