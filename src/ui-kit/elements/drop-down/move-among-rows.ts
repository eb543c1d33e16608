/** The arrow keys of a list of buttons: rows are the elements that wear the class "row". */
export function moveAmongRows(event: KeyboardEvent) {
  const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
  if (!step) return;
  event.preventDefault();
  const rows = [...(event.currentTarget as Element).querySelectorAll<HTMLElement>('.row')];
  const current = rows.indexOf(document.activeElement as HTMLElement);
  rows.at((current + step) % rows.length)?.focus();
}
