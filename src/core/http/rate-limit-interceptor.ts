import type { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { finalize, throwError } from 'rxjs';
import { RateLimiter } from './rate-limiter';
import { isWrite } from './write-interceptor';

const EXCLUDED_ENDPOINTS = [
  '/api/v1/token',
  '/api/v1/customer/dashboard',
  '/task-lists/',
  '/address-task-groups',
];

/**
 * Refuses the fourth identical request (method, address with parameters, body) within a second. Reads are counted anew
 * after each write, since their answers may have changed: after quick saves, the same list is read again each time.
 */
export const rateLimitInterceptor: HttpInterceptorFn = (request, next) => {
  const limiter = inject(RateLimiter);
  const kind = isWrite(request) ? 'write' : 'read';
  const body = request.serializeBody() ?? '';
  const isExcluded = EXCLUDED_ENDPOINTS.some((endpoint) => request.urlWithParams.includes(endpoint));
  // Files and forms can't be compared, so they never count as repetitions.
  const isCounted = !isExcluded && typeof body === 'string';

  if (isCounted && !limiter.allows(kind, `${request.method}:${request.urlWithParams}:${body}`)) {
    const [address] = request.urlWithParams.split('?');
    console.warn(`[RateLimitInterceptor] Rate limit exceeded for ${request.method}:${address}`);
    return throwError(() => new Error(`Rate limit exceeded for ${address}`));
  }
  return kind === 'read' ? next(request) : next(request).pipe(finalize(() => limiter.forgetReads()));
};
