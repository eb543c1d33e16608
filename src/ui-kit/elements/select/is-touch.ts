/** Whether this is a phone or tablet: there a focused text box brings up the keyboard, which hides the list. */
export function isTouch(): boolean {
  return matchMedia('(hover: none)').matches;
}
