import type { WritableSignal } from '@angular/core';
import { inject } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { LoadingStateService } from '~/core/loading/loading-state-service';

/** Runs the page's operations for buttons within a field, one at a time across all fields and buttons. */
export class FieldActions {
  private readonly loadingState = inject(LoadingStateService);

  /** `error` holds why the last operation failed, until the next one starts. */
  constructor(private readonly error: WritableSignal<string | null>) {}

  get busy(): boolean {
    return this.loadingState.loading;
  }

  async run(action: (() => unknown) | null | undefined): Promise<void> {
    if (!action || this.busy) return;
    this.error.set(null);
    try {
      await this.loadingState.run(action);
    } catch (error) {
      this.error.set(errorMessage(error));
    }
  }
}
