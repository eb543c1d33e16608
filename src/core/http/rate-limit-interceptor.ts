import type { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { throwError } from 'rxjs';
import { RateLimiter } from './rate-limiter';

const EXCLUDED_ENDPOINTS = [
  '/api/v1/token',
  '/api/v1/customer/dashboard',
  '/task-lists/',
  '/address-task-groups',
];

/** Refuses the fourth identical request (method, address with parameters, body) within a second. */
export const rateLimitInterceptor: HttpInterceptorFn = (request, next) => {
  const body = request.serializeBody() ?? '';
  const isExcluded = EXCLUDED_ENDPOINTS.some((endpoint) => request.urlWithParams.includes(endpoint));
  // Files and forms can't be compared, so none counts as a repetition.
  if (isExcluded || typeof body !== 'string') return next(request);

  if (inject(RateLimiter).allows(`${request.method}:${request.urlWithParams}:${body}`)) return next(request);
  const [address] = request.urlWithParams.split('?');
  console.warn(`[RateLimitInterceptor] Rate limit exceeded for ${request.method}:${address}`);
  return throwError(() => new Error(`Rate limit exceeded for ${address}`));
};
