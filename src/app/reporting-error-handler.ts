import { ErrorHandler, Injectable, Injector, inject } from '@angular/core';
import { ErrorReporting } from '~/core/analytics/error-reporting';
import { errorMessage } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';

/** Sends uncaught errors to the console and to error reporting. */
@Injectable()
export class ReportingErrorHandler extends ErrorHandler {
  private readonly reporting = inject(ErrorReporting);
  // Injected late: much of what shows a message is created after this handler.
  private readonly injector = inject(Injector);

  override handleError(error: unknown): void {
    super.handleError(error);
    this.reporting.error(error);
    // Tells the person if an `@defer` block could not be loaded, because a part of the page is missing.
    if (error instanceof Error && error.message.includes('NG0750'))
      this.injector.get(UtilService).showError(errorMessage(error));
  }
}
