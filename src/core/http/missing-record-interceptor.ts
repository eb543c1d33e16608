import { type HttpInterceptorFn, type HttpRequest, HttpResponse } from '@angular/common/http';
import { catchError, of, throwError } from 'rxjs';
import { isNotFound, missingRecord } from './api-error';
import { isBackEndAddress } from './back-end-address';

/** A part of a path where an id is missing, or is what `Number()` makes of a missing or mistyped id. */
const NO_ID = /\/(NaN|undefined|null|-?Infinity|-\d+|-?\d+\.\d+|-?[\d.]+e(%2B|-)\d+)(\/|$)/;

/** Whether a request removes a record, by its method or by its address. */
const removes = ({ method, url }: HttpRequest<unknown>): boolean =>
  method === 'DELETE' || (method !== 'GET' && /\/(de|in)activate$/.test(url));

/**
 * Two rules for records that do not exist. If an id is missing or mistyped (`NO_ID`), the call fails without asking the
 * back end. Deleting what is gone succeeds: an earlier answer may have got lost, or somebody else was quicker.
 */
export const missingRecordInterceptor: HttpInterceptorFn = (request, next) => {
  if (!isBackEndAddress(request.url)) return next(request);
  if (NO_ID.test(new URL(request.url, document.baseURI).pathname)) return throwError(missingRecord);
  if (!removes(request)) return next(request);
  return next(request).pipe(
    catchError((error: unknown) =>
      isNotFound(error) ? of(new HttpResponse({ status: 204, url: request.url })) : throwError(() => error),
    ),
  );
};
