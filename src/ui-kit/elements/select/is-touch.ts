/** On phones and tablets, a focused text box brings up the keyboard, which hides the list. */
export function isTouch(): boolean {
  return matchMedia('(hover: none)').matches;
}
