import { Component, computed, inject, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { isModalOpen } from '~/core/modal/open-modals';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { DemoKind } from '~/onboarding/shared/demo-data/demo-kind';
import { OnboardingDummyDataService } from '~/onboarding/shared/demo-data/onboarding-dummy-data-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import {
  type DropdownOption,
  DropdownSelectMenuComponent,
} from '~/ui-kit/layout/dropdown-menu/dropdown-select-menu-component';
import { AddPropertyFormComponent } from '../add-property/add-property-form-component';

const KINDS: DropdownOption<DemoKind>[] = [
  { value: 'rental', label: 'Property Manager', icon: 'key' },
  { value: 'regular', label: 'For Your Home', icon: 'home' },
  { value: 'company', label: 'For the Office', icon: 'business' },
];

const QUOTES: Record<DemoKind, { text: string }[]> = {
  company: [
    { text: 'Our office has never looked better. VESK keeps everything spotless.' },
    { text: 'Managing our office cleaning used to be a headache. Not anymore.' },
    { text: 'Our employees love coming to a clean workspace every day.' },
  ],
  rental: [
    { text: 'I manage 47 properties and VESK handles all my turnovers automatically.' },
    { text: 'Finally, software that actually understands property management.' },
    { text: "Easiest system I've ever used. Saves me hours every week." },
  ],
  regular: [
    { text: "I just tell VESK what I need and it gets done. It's like magic." },
    { text: 'My home has never been this consistently clean. Worth every penny.' },
    { text: 'VESK exceeded my expectations. Highly recommend!' },
  ],
};

/** Greets people who have no property yet, with the form for their first one. */
@Component({
  selector: 'app-welcome',
  imports: [AddPropertyFormComponent, DropdownSelectMenuComponent, ImageComponent, TranslatePipe],
  templateUrl: './welcome-component.html',
  styleUrl: './welcome-component.scss',
})
export class WelcomeComponent {
  private readonly authState = inject(AuthState);
  private readonly authModal = inject(AuthModalService);
  private readonly viewer = inject(Viewer);
  private readonly client = inject(ClientService);
  private readonly util = inject(UtilService);

  protected readonly kinds = KINDS;
  protected readonly quotes = QUOTES;
  protected readonly kind = inject(OnboardingDummyDataService).kind;
  /** The kind that is being saved. */
  private readonly chosen = signal<DemoKind | null>(null);
  protected readonly shownKind = computed(() => this.chosen() ?? this.kind());
  /** False for people who signed up without looking around: they have said what the account is for. */
  protected readonly canChooseKind = computed(
    () => this.authState.isAnonymous() || !!this.viewer.visitorType(),
  );
  protected readonly isCovered = computed(() => this.authModal.isOpen() || isModalOpen());

  protected async choose(kind: DemoKind): Promise<void> {
    if (kind === this.shownKind()) return;
    this.chosen.set(kind);
    try {
      if (this.authState.signedIn())
        await this.client.saveClientSettings({ profile: { account_type: kind } });
      this.viewer.chooseVisitorType(kind);
    } catch {
      this.util.showError('Failed to update account type. Please try again.');
    } finally {
      this.chosen.set(null);
    }
  }
}
