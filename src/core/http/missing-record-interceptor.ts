import { type HttpInterceptorFn, type HttpRequest, HttpResponse } from '@angular/common/http';
import { catchError, of, throwError } from 'rxjs';
import { isNotFound, missingRecord } from './api-error';
import { isBackEndAddress } from './back-end-address';

/** What `Number()` makes of a missing or mistyped id, and a missing id itself, as a part of a path. */
const NO_ID = /\/(NaN|undefined|null|-?Infinity|-\d+|-?\d+\.\d+|-?[\d.]+e(%2B|-)\d+)(\/|$)/;

/** What takes a record away, by its own method or by its address. */
const removes = ({ method, url }: HttpRequest<unknown>): boolean =>
  method === 'DELETE' || (method !== 'GET' && /\/(de|in)activate$/.test(url));

/**
 * Two rules for records that are not there. An id that is no whole number names none, and the back end is not asked.
 * Deleting what is gone has succeeded: an earlier answer may have got lost, or somebody else was quicker.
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
