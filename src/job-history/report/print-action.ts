/** Makes "Export to PDF" of the report in this window print it. */
export function attachPrintAction(report: Window): void {
  report.document.querySelector('button')?.addEventListener('click', () => report.print());
}
