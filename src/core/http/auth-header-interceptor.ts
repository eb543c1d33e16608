import { HttpContextToken, type HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { APP_VERSION } from '../environment/app-version';
import { AuthState } from '../session/auth-state';
import { isBackEndAddress } from './back-end-address';

/** Marks a call to another service, also where a proxy on our own server passes it on. */
export const GOES_OUTSIDE = new HttpContextToken(() => false);

/** Signs requests to the back end. A caller that brings its own "Authorization" keeps it. */
export const authHeaderInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.context.get(GOES_OUTSIDE) || !isBackEndAddress(request.url)) return next(request);
  let headers = request.headers.set('X-App-Version', APP_VERSION);
  const authorization = inject(AuthState).authorization();
  if (authorization && !headers.has('Authorization')) headers = headers.set('Authorization', authorization);
  return next(request.clone({ headers }));
};
