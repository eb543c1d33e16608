import { HttpErrorResponse, type HttpInterceptorFn, type HttpRequest } from '@angular/common/http';
import { inject } from '@angular/core';
import { catchError, finalize, throwError } from 'rxjs';
import { ErrorReporting } from '../analytics/error-reporting';
import { EventsService } from '../events/events-service';
import { LoggerService } from '../events/logger-service';
import { AuthState } from '../session/auth-state';
import { ApiError, isSignedOut } from './api-error';

const REQUEST_TAKING_LONG_THRESHOLD = 6000;

/** Reports slow requests, announces a token that the back end no longer accepts, and shapes failures. */
export const httpErrorInterceptor: HttpInterceptorFn = (request, next) => {
  const reporting = inject(ErrorReporting);
  const events = inject(EventsService);
  const logger = inject(LoggerService);
  const authState = inject(AuthState);

  const slowRequestTimer = setTimeout(() => {
    // Only the path: bodies and parameters hold passwords and tokens.
    const { pathname } = new URL(request.url, document.baseURI);
    reporting.warn(`Request ${request.method} ${pathname} took longer than expected`);
  }, REQUEST_TAKING_LONG_THRESHOLD);

  return next(request).pipe(
    finalize(() => clearTimeout(slowRequestTimer)),
    catchError((failure: unknown) => {
      logger.requestError(failure, request.urlWithParams, request.body);
      if (!(failure instanceof HttpErrorResponse)) return throwError(() => failure);
      const error = toApiError(failure);
      if (isSignedOut(error) && carriesStoredToken(request, authState)) {
        events.publish('authToken:isInvalid');
      }
      return throwError(() => error);
    }),
  );
};

function toApiError({ status, error: body }: HttpErrorResponse): ApiError {
  // Uses the body only if it is a record of the back end. It may also be a text, or an event or failure of the browser.
  const record = status >= 400 && isRecord(body) ? body : {};
  const { code, message } = (isRecord(record['error']) ? record['error'] : record) as {
    code?: number | string;
    message?: unknown;
  };
  return new ApiError(typeof message === 'string' ? message : '', status, code ?? status, record);
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return value !== null && typeof value === 'object' && !Array.isArray(value);
}

/** Whether a refusal concerns the session, not a wrong password or an account that has signed out since. */
function carriesStoredToken(request: HttpRequest<unknown>, authState: AuthState): boolean {
  const authorization = authState.authorization();
  return (
    authorization !== null &&
    request.headers.get('Authorization') === authorization &&
    !request.url.endsWith('api/v1/token')
  );
}
