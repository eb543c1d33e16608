/** On phones a focused text box brings up the keyboard, which hides the list below it. */
export function isTouch(): boolean {
  return matchMedia('(hover: none)').matches;
}
