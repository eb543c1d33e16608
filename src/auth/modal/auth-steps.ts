import { Injectable, inject, signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { Router } from '@angular/router';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { isOverview } from '~/shell/side-menu/menu-items';
import type { FirstPage } from '../shared/auth';
import type { AuthStep } from './auth-step';

/** Where the person stands in the auth modal, and what they have typed on the way. */
@Injectable()
export class AuthSteps {
  private readonly params = inject(PageParams);
  private readonly forms = new Map<AuthStep, FormGroup>();

  readonly current = signal(this.params.get<AuthStep>('step') ?? 'sign-up');
  /** For a sign-in that starts the application anew. */
  readonly firstPage = this.params.get<FirstPage>('firstPage');
  /** Visitors go back to the welcome on the Overview. On a public page the dialog closes, and they stay there. */
  readonly leadsBackToWelcome = !inject(AuthState).signedIn() && isOverview(inject(Router).url);
  /** As typed or found in one step, so that the next one has it already. */
  email = this.params.get<string>('email') ?? '';
  readonly problem = this.params.get<string>('problem') ?? '';

  go(step: AuthStep): void {
    this.current.set(step);
  }

  /** The form of a step as it was left; made at the first visit. */
  formOf<Form extends FormGroup>(step: AuthStep, create: () => Form): Form {
    if (!this.forms.has(step)) this.forms.set(step, create());
    return this.forms.get(step) as Form;
  }

  /** Whether a sign-up was begun, also while another step is shown. */
  holdsSignUp(): boolean {
    const fields = Object.values(this.forms.get('sign-up')?.controls ?? {});
    return fields.some(({ dirty, value }) => dirty && value);
  }
}
