import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { authHeaderInterceptor } from './auth-header-interceptor';
import { httpErrorInterceptor } from './http-error-interceptor';
import { panelWriteInterceptor } from './panel-write-interceptor';
import { rateLimitInterceptor } from './rate-limit-interceptor';
import { timeoutInterceptor } from './timeout-interceptor';

/** The platform's HTTP client with the chain that every request passes; the first sees it first. */
export function provideHttp() {
  return provideHttpClient(
    withInterceptors([
      rateLimitInterceptor,
      panelWriteInterceptor,
      authHeaderInterceptor,
      timeoutInterceptor,
      httpErrorInterceptor,
    ]),
  );
}
