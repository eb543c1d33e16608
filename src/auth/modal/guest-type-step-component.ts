import { Component, inject, signal } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { ModalRef } from '~/core/modal/modal-ref';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { failureText } from '../shared/failure-text';
import { GuestAccountService, type GuestType } from '../shared/guest-account-service';
import type { AuthOutcome } from './auth-step';
import { AuthStepComponent } from './auth-step-component';
import { AuthSteps } from './auth-steps';

/** The first step for visitors: they say what they look after, and can look around. */
@Component({
  selector: 'app-guest-type-step',
  imports: [AuthStepComponent, ImageComponent, TranslatePipe],
  templateUrl: './guest-type-step-component.html',
  styleUrl: './guest-type-step-component.scss',
})
export class GuestTypeStepComponent {
  private readonly guests = inject(GuestAccountService);
  private readonly modal = inject<ModalRef<AuthOutcome>>(ModalRef);
  protected readonly steps = inject(AuthSteps);
  protected readonly util = inject(UtilService);

  protected readonly types = [
    { value: 'rental', label: 'For Property Managers / Hosts', icon: 'key' },
    { value: 'regular', label: 'For Your Home', icon: 'home' },
    { value: 'pro', label: 'For Service Pros', icon: 'construct' },
    { value: 'company', label: 'For the Office', icon: 'business' },
  ] as const;
  protected readonly running = signal<GuestType | null>(null);
  protected readonly links = [
    { label: 'Terms', address: environment.terms_url },
    { label: 'Privacy', address: environment.privacy_url },
  ].filter(({ address }) => address);

  protected async choose(type: GuestType | 'pro'): Promise<void> {
    if (this.running()) return;
    if (type === 'pro') {
      await this.showProsPage();
      return;
    }
    this.running.set(type);
    try {
      await this.guests.chooseType(type);
      this.modal.close('guest');
    } catch (error) {
      console.error('Failed to create guest account:', error);
      this.util.showError(failureText(error, 'Something went wrong. Please try again.'));
    } finally {
      this.running.set(null);
    }
  }

  private async showProsPage(): Promise<void> {
    if (environment.pros_url) await this.util.openUrl(environment.pros_url);
    else this.util.showInfo('Service providers use the VESK for Pros app.');
  }
}
