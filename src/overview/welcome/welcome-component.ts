import { Component, computed, inject, input, output, signal } from '@angular/core';
import { ClientService } from '~/account/client-service';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { Address } from '~/models/address';
import type { SelectItem } from '~/models/select-item';
import type { DemoKind } from '~/onboarding/demo-data/demo-kind';
import { OnboardingDummyDataService } from '~/onboarding/demo-data/onboarding-dummy-data-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { HeaderToggleComponent } from '~/ui-kit/layout/header-toggle/header-toggle-component';
import { AddPropertyFormComponent } from '../add-property/add-property-form-component';

const KINDS: SelectItem<DemoKind>[] = [
  { value: 'rental', viewValue: 'Rentals' },
  { value: 'regular', viewValue: 'Home' },
  { value: 'company', viewValue: 'Office' },
];

const PROMISES: Record<DemoKind, { title: string; text: string; customers: string }> = {
  rental: {
    title: 'Every property, at a glance',
    text: 'Turnovers, guests and repairs look after themselves, and you see what needs you.',
    customers: '10K+ property managers',
  },
  regular: {
    title: 'Your home, looked after',
    text: 'Cleanings, repairs and upkeep come on time, and you see what is next.',
    customers: '100K+ happy customers',
  },
  company: {
    title: 'A workplace that stays spotless',
    text: 'Cleaning, supplies and repairs run by themselves, and you see what is next.',
    customers: '100K+ happy customers',
  },
};

/** Greets who has no property yet, above an example of what their own would look like. */
@Component({
  selector: 'app-welcome',
  imports: [AddPropertyFormComponent, HeaderToggleComponent, ImageComponent, TranslatePipe],
  templateUrl: './welcome-component.html',
  styleUrl: './welcome-component.scss',
})
export class WelcomeComponent {
  private readonly authState = inject(AuthState);
  private readonly viewer = inject(Viewer);
  private readonly client = inject(ClientService);
  private readonly util = inject(UtilService);
  private readonly demo = inject(OnboardingDummyDataService);

  /** Who has a full account has said already what it is for. */
  readonly canChooseKind = input(false);
  readonly added = output<Address>();

  protected readonly kinds = KINDS;
  /** On its way to the account. */
  private readonly chosen = signal<DemoKind | null>(null);
  protected readonly kind = computed(() => this.chosen() ?? this.demo.kind());
  protected readonly promise = computed(() => PROMISES[this.demo.kind()]);

  protected async choose(kind: DemoKind): Promise<void> {
    if (kind === this.kind()) return;
    this.chosen.set(kind);
    try {
      if (this.authState.signedIn()) {
        await this.client.saveClientSettings({ profile: { account_type: kind } });
      } else {
        this.viewer.chooseVisitorType(kind);
      }
    } catch {
      this.util.showError('Failed to update account type. Please try again.');
    } finally {
      this.chosen.set(null);
    }
  }
}
