/** Lets the report's button "Export to PDF" print its window. */
export function attachPrintAction(report: Window): void {
  report.document.querySelector('button')?.addEventListener('click', () => report.print());
}
