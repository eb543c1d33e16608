import { Component, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { saveFile } from '~/core/util/save-file';
import { UtilService } from '~/core/util/util-service';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { attachPrintAction } from './print-action';

/**
 * Shows the report in a modal. Parameter: `content`, its markup. The frame runs no script and keeps its styles to
 * itself. Safari calls no listener inside such a frame, so the top bar can print, too. In the phone app, the top bar
 * shares the file.
 */
@Component({
  selector: 'app-past-job-pdf',
  imports: [TopNavComponent, TranslatePipe],
  template: `
    <vesk-top-nav
      title="Past Job PDF"
      canGoBack
      [linkIcon]="isPhoneApp ? 'share' : 'print'"
      [linkLabel]="isPhoneApp ? 'Download' : 'Print PDF'"
      (linkAction)="isPhoneApp ? save() : frame.contentWindow?.print()"
    />
    <iframe
      #frame
      sandbox="allow-same-origin allow-modals"
      [title]="'Past Job PDF' | translate"
      [srcdoc]="report"
      (load)="frame.contentWindow && attachPrintAction(frame.contentWindow)"
    ></iframe>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100dvh;
      max-height: 100%;
      min-height: 0;
    }

    iframe {
      flex: 1;
      width: 100%;
      min-height: 0;
      border: 0;
      background: #fff;
    }
  `,
})
export class PastJobPdfComponent {
  private readonly util = inject(UtilService);
  private readonly content = inject(PageParams).get<string>('content') ?? '';

  protected readonly report = inject(DomSanitizer).bypassSecurityTrustHtml(this.content);
  protected readonly isPhoneApp = this.util.isCordova();
  protected readonly attachPrintAction = attachPrintAction;

  protected async save(): Promise<void> {
    await saveFile('past-job.html', new Blob([this.content], { type: 'text/html' })).catch((error: unknown) =>
      this.util.showError(errorMessage(error)),
    );
  }
}
