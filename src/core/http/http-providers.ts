import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { authHeaderInterceptor } from './auth-header-interceptor';
import { httpErrorInterceptor } from './http-error-interceptor';
import { missingRecordInterceptor } from './missing-record-interceptor';
import { rateLimitInterceptor } from './rate-limit-interceptor';
import { timeoutInterceptor } from './timeout-interceptor';
import { writeInterceptor } from './write-interceptor';

/** Angular's HTTP client with the interceptors that every request passes, in this order. */
export function provideHttp() {
  return provideHttpClient(
    withInterceptors([
      rateLimitInterceptor,
      writeInterceptor,
      missingRecordInterceptor,
      authHeaderInterceptor,
      timeoutInterceptor,
      httpErrorInterceptor,
    ]),
  );
}
