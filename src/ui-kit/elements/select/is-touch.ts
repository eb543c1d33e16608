/** Whether this is a phone or tablet, where a focused text box brings up the keyboard and hides the list. */
export function isTouch(): boolean {
  return matchMedia('(hover: none)').matches;
}
