import {
  HttpContextToken,
  type HttpInterceptorFn,
  type HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { inject } from '@angular/core';
import { finalize, tap } from 'rxjs';
import { QueryClient } from '../data/query-client';
import { PanelWrites } from '../navigation/panel-writes';
import { isRefusal } from './api-error';
import { isBackEndAddress } from './back-end-address';

/** Marks a POST that changes nothing. */
export const ONLY_READS = new HttpContextToken(() => false);

export function isWrite({ method, context, url }: HttpRequest<unknown>): boolean {
  return method !== 'GET' && !context.get(ONLY_READS) && isBackEndAddress(url);
}

/**
 * Marks the whole cache as old after each write, as nobody can tell all that a write changes. Nothing is read again
 * until a screen opens or the panel closes: otherwise an import would read everything after each row. A write without
 * an answer counts, too: it may have arrived.
 */
export const writeInterceptor: HttpInterceptorFn = (request, next) => {
  if (!isWrite(request)) return next(request);

  const queries = inject(QueryClient);
  const end = inject(PanelWrites).begin();
  return next(request).pipe(
    tap({
      next: (event) => {
        if (event instanceof HttpResponse) queries.markAllOld();
      },
      error: (error) => {
        if (!isRefusal(error)) queries.markAllOld();
      },
    }),
    finalize(end),
  );
};
