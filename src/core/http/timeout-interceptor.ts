import { HttpContextToken, type HttpInterceptorFn } from '@angular/common/http';
import { timeout } from 'rxjs';

export const DEFAULT_TIME_LIMIT = 20000;

/** The time in ms within which a request must be answered. */
export const TIME_LIMIT = new HttpContextToken<number>(() => DEFAULT_TIME_LIMIT);

export const timeoutInterceptor: HttpInterceptorFn = (request, next) =>
  next(request).pipe(timeout(request.context.get(TIME_LIMIT)));
