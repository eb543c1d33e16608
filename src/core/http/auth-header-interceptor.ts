import { HttpContextToken, type HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { NEVER, catchError, mergeMap, of, throwError } from 'rxjs';
import { APP_VERSION } from '../environment/app-version';
import { AuthState } from '../session/auth-state';
import { isBackEndAddress } from './back-end-address';

/** Marks a call to another service, even if a proxy on our own server passes it on. */
export const GOES_OUTSIDE = new HttpContextToken(() => false);

/**
 * Signs requests to the back end, unless the caller has set its own "Authorization". If the account leaves the device
 * during a read, the caller never gets an answer.
 */
export const authHeaderInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.context.get(GOES_OUTSIDE) || !isBackEndAddress(request.url)) return next(request);
  let headers = request.headers.set('X-App-Version', APP_VERSION);
  const authState = inject(AuthState);
  const authorization = authState.authorization();
  if (authorization && !headers.has('Authorization')) headers = headers.set('Authorization', authorization);
  const isTooLate = () => request.method === 'GET' && authState.isFormer(headers.get('Authorization'));
  return next(request.clone({ headers })).pipe(
    mergeMap((event) => (isTooLate() ? NEVER : of(event))),
    catchError((error: unknown) => (isTooLate() ? NEVER : throwError(() => error))),
  );
};
