import { type ErrorHandler, Injectable, inject } from '@angular/core';
import { ErrorReporting } from './error-reporting';

/** For every error that nobody has caught. */
@Injectable({ providedIn: 'root' })
export class ReportingErrorHandler implements ErrorHandler {
  private readonly reporting = inject(ErrorReporting);

  handleError(error: unknown): void {
    console.error(error);
    this.reporting.error(error);
  }
}
