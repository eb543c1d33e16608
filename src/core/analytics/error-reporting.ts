import { Injectable, type Injector } from '@angular/core';
import { environment } from '../environment/environment';

/**
 * Reports to the outside error service of a production deployment. Elsewhere, and when the service can't be
 * loaded, nothing happens.
 */
@Injectable({ providedIn: 'root' })
export class ErrorReporting {
  private client?: Promise<typeof import('./sentry-client') | null>;

  /** Loads the service, and has it trace navigations. */
  start(injector: Injector): void {
    void this.load()?.then((client) => client && injector.get(client.TraceService));
  }

  error(error: unknown): void {
    void this.load()?.then((client) => client?.captureException(error));
  }

  warn(message: string): void {
    void this.load()?.then((client) => client?.captureMessage(message, 'warning'));
  }

  private load() {
    const dsn = environment.sentry_dsn;
    if (!environment.production || !dsn) return undefined;
    return (this.client ??= import('./sentry-client').then(
      (client) => {
        client.start(dsn);
        return client;
      },
      () => null,
    ));
  }
}
