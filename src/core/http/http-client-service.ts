import { HttpClient, HttpContext, type HttpResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '../environment/environment';
import { GOES_OUTSIDE } from './auth-header-interceptor';
import type { ListPage } from './list-page';
import { DEFAULT_TIME_LIMIT, TIME_LIMIT } from './timeout-interceptor';
import { ONLY_READS } from './write-interceptor';

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

interface RequestOptions {
  timeLimit: number;
  authorization?: string;
  onlyReads?: boolean;
  goesOutside?: boolean;
}

/**
 * Calls the back end, and outside addresses that begin with "http". A failed call rejects with an `ApiError`, or
 * with a timeout (`isTimeout`) after `timeLimit` ms.
 *
 *     const job = await http.get<Job>(api`api/v1/customer/jobs/${id}`);
 */
@Injectable({ providedIn: 'root' })
export class HttpClientService {
  private readonly http = inject(HttpClient);

  /** `authorization` replaces the header of the signed-in account. */
  get<T>(path: string, timeLimit = DEFAULT_TIME_LIMIT, authorization?: string): Promise<T> {
    return this.request<T>('GET', path, undefined, { timeLimit, authorization });
  }

  /** Reads from another service, which never gets the account's token. */
  getOutside<T>(address: string, authorization?: string): Promise<T> {
    const options = { timeLimit: DEFAULT_TIME_LIMIT, authorization, goesOutside: true };
    return this.request<T>('GET', address, undefined, options);
  }

  post<T>(
    path: string,
    body: unknown = {},
    timeLimit = DEFAULT_TIME_LIMIT,
    authorization?: string,
  ): Promise<T> {
    return this.request<T>('POST', path, body, { timeLimit, authorization });
  }

  /** A POST that changes nothing, such as a check or a preview. Unlike a write it leaves the cache as it is. */
  ask<T>(path: string, body: unknown, timeLimit = DEFAULT_TIME_LIMIT): Promise<T> {
    return this.request<T>('POST', path, body, { timeLimit, onlyReads: true });
  }

  put<T>(path: string, body: unknown = {}, timeLimit = DEFAULT_TIME_LIMIT): Promise<T> {
    return this.request<T>('PUT', path, body, { timeLimit });
  }

  /** Also succeeds when the record is gone already. */
  delete<T>(path: string, body: unknown = {}, timeLimit = DEFAULT_TIME_LIMIT): Promise<T> {
    return this.request<T>('DELETE', path, body, { timeLimit });
  }

  /** One page of a list, with the total that the back end tells in the header "X-Total-Records". */
  async getPage<Row>(path: string, timeLimit = DEFAULT_TIME_LIMIT): Promise<ListPage<Row>> {
    const { body, headers } = await this.fullRequest<Row[]>('GET', path, undefined, { timeLimit });
    const total = Number.parseInt(headers.get('X-Total-Records') ?? '');
    return { rows: body ?? [], total: Number.isNaN(total) ? null : total };
  }

  private async request<T>(method: Method, path: string, body: unknown, options: RequestOptions): Promise<T> {
    const response = await this.fullRequest<T>(method, path, body, options);
    return response.body as T;
  }

  private fullRequest<T>(
    method: Method,
    path: string,
    body: unknown,
    { timeLimit, authorization, onlyReads = false, goesOutside = false }: RequestOptions,
  ): Promise<HttpResponse<T>> {
    const address = /^https?:\/\//.test(path) ? path : environment.api_url + path.replace(/^\//, '');
    const json = toJson(body);
    return firstValueFrom(
      this.http.request<T>(method, address, {
        body: json,
        // Lets a save arrive even if the page closes meanwhile. Browsers allow 64 KiB for all such requests.
        keepalive: document.hidden && json !== undefined && json.length < 16_000,
        headers: {
          'Content-Type': 'application/json',
          ...(authorization && { Authorization: authorization }),
        },
        context: new HttpContext()
          .set(TIME_LIMIT, timeLimit)
          .set(ONLY_READS, onlyReads)
          .set(GOES_OUTSIDE, goesOutside),
        observe: 'response',
      }),
    );
  }
}

/** A missing value is sent as null, so that clearing a field reaches the back end. */
function toJson(body: unknown): string | undefined {
  return body === undefined ? undefined : JSON.stringify(body, (_key, value: unknown) => value ?? null);
}
