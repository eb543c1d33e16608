import { Injectable, inject } from '@angular/core';
import { ModalService } from '~/core/modal/modal-service';
import { translate } from '~/core/translation/translation-service';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import type { PastJobReportData } from './past-job-report-data';
import { attachPrintAction } from './print-action';

/** Shows the report of a past job: on desktop in a window of its own, elsewhere in a modal. */
@Injectable({ providedIn: 'root' })
export class PastJobPdfProvider {
  private readonly modals = inject(ModalService);
  private readonly util = inject(UtilService);

  /** Call it directly on a press: browsers allow a new window only then. Never rejects. */
  async exportToPDF(data: Promise<PastJobReportData>): Promise<void> {
    const printWindow = this.openPrintWindow();
    if (printWindow !== null) return this.show(data, printWindow);
    data.catch(() => undefined);
    this.util.showError('Please allow popups for this website to view the PDF');
  }

  /**
   * Like `exportToPDF`, but if the browser refuses the window, as it may before any press, a modal shows the report.
   */
  exportToVisitor(data: PastJobReportData): Promise<void> {
    return this.show(data, this.openPrintWindow() ?? undefined);
  }

  /** Null if the browser refuses the window; undefined if a modal is to show the report. */
  private openPrintWindow(): Window | null | undefined {
    if (this.util.getAppType() !== 'desktop web') return undefined;
    const printWindow = window.open('', '_blank');
    printWindow?.document.body?.append(translate('Loading...'));
    return printWindow;
  }

  private async show(
    data: PastJobReportData | Promise<PastJobReportData>,
    printWindow?: Window,
  ): Promise<void> {
    const loading = this.util.showLoading();
    try {
      const [report, { buildPrintableContent }] = await Promise.all([data, import('./report-document')]);
      const setting = { base: document.baseURI, fonts: fontFaces(), canPrint: !this.util.isCordova() };
      const content = buildPrintableContent(report, setting);
      if (printWindow) fill(printWindow, content);
      else await this.openModal(content);
    } catch (error) {
      printWindow?.close();
      this.util.showError(failureWith('Error exporting to PDF: {message}', error, 'An error occurred'));
    } finally {
      loading.dismiss();
    }
  }

  private async openModal(content: string): Promise<void> {
    const { PastJobPdfComponent } = await import('./past-job-pdf-component');
    void this.modals.open(PastJobPdfComponent, {
      label: 'Past Job PDF',
      params: { content },
      narrow: 'page',
      width: '900px',
    });
  }
}

function fill(printWindow: Window, content: string): void {
  // Stops if the person has closed the window.
  if (printWindow.closed) return;
  const { document } = printWindow;
  document.open();
  document.write(content);
  document.close();
  attachPrintAction(printWindow);
}

/** The rules of the application's own fonts. Style sheets of other hosts cannot be read. */
function fontFaces(): string {
  return [...document.styleSheets]
    .filter(({ href }) => !href || href.startsWith(document.baseURI))
    .flatMap((sheet) => [...sheet.cssRules])
    .filter((rule) => rule instanceof CSSFontFaceRule)
    .map((rule) => rule.cssText)
    .join('\n');
}
