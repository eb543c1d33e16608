import { Injectable, inject, signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { Router } from '@angular/router';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { isOverview } from '~/shell/side-menu/menu-items';
import type { FirstPage } from '../shared/auth';
import type { AuthStep } from './auth-step';

/** The current step of the auth modal, and what the person has typed on the way. */
@Injectable()
export class AuthSteps {
  private readonly params = inject(PageParams);
  private readonly forms = new Map<AuthStep, FormGroup>();

  readonly current = signal(this.params.get<AuthStep>('step') ?? 'sign-up');
  /** The first page after a sign-in that starts the application anew. */
  readonly firstPage = this.params.get<FirstPage>('firstPage');
  /** Whether Back leads to the welcome, for visitors on the Overview. All others can close the dialog. */
  readonly leadsBackToWelcome = !inject(AuthState).signedIn() && isOverview(inject(Router).url);
  /** The e-mail address that was typed or found in one step, for the next step. */
  email = this.params.get<string>('email') ?? '';
  readonly problem = this.params.get<string>('problem') ?? '';

  go(step: AuthStep): void {
    this.current.set(step);
  }

  /** The form of a step, kept as the person left it. */
  formOf<Form extends FormGroup>(step: AuthStep, create: () => Form): Form {
    if (!this.forms.has(step)) this.forms.set(step, create());
    return this.forms.get(step) as Form;
  }

  /** Whether a sign-up was begun, even if another step is shown. */
  holdsSignUp(): boolean {
    const fields = Object.values(this.forms.get('sign-up')?.controls ?? {});
    return fields.some(({ dirty, value }) => dirty && value);
  }
}
