import { Component, inject } from '@angular/core';
import { HeaderToggleComponent } from '~/ui-kit/layout/header-toggle/header-toggle-component';
import { AuthSteps } from './auth-steps';

/** Switches between signing in and signing up. */
@Component({
  selector: 'app-auth-tabs',
  imports: [HeaderToggleComponent],
  template: `
    <vesk-header-toggle
      [options]="tabs"
      [defaultOption]="steps.current()"
      (optionSelected)="steps.go($event)"
    />
  `,
})
export class AuthTabsComponent {
  protected readonly steps = inject(AuthSteps);
  protected readonly tabs = [
    { value: 'sign-in' as const, viewValue: 'Sign In' },
    { value: 'sign-up' as const, viewValue: 'Sign Up' },
  ];
}
