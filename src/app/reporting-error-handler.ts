import { ErrorHandler, Injectable, inject } from '@angular/core';
import { ErrorReporting } from '~/core/analytics/error-reporting';

/** Errors that nobody caught go to the console and to error reporting. */
@Injectable()
export class ReportingErrorHandler extends ErrorHandler {
  private readonly reporting = inject(ErrorReporting);

  override handleError(error: unknown): void {
    super.handleError(error);
    this.reporting.error(error);
  }
}
