import { Injectable, inject, signal } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import type { AuthStep } from './auth-step';

/** Where the person stands in the auth modal. */
@Injectable()
export class AuthSteps {
  readonly current = signal(inject(PageParams).get<AuthStep>('step') ?? 'sign-up');
  /** As typed in one step, so that the next one has it already. */
  email = '';

  go(step: AuthStep): void {
    this.current.set(step);
  }
}
