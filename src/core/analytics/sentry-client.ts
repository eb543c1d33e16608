import {
  browserTracingIntegration,
  captureException,
  captureMessage,
  init,
  TraceService,
} from '@sentry/angular';
import { environment } from '../environment/environment';
import { outgoingRecord } from './outgoing-address';

export { captureException, captureMessage, TraceService };

export function start(dsn: string): void {
  init({
    dsn,
    environment: environment.loggly_tag,
    integrations: [browserTracingIntegration()],
    tracesSampleRate: 0.05,
    // Sends spans as transactions, which pass through `beforeSendTransaction`.
    traceLifecycle: 'static',
    tracePropagationTargets: [environment.api_url],
    beforeSend: outgoingRecord,
    beforeSendTransaction: outgoingRecord,
    beforeBreadcrumb: outgoingRecord,
  });
}
