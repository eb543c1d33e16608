import { Component, inject } from '@angular/core';
import { AssetProposals } from '../tools/asset-proposals';
import { PasswordPrompt } from '../tools/password-prompt';
import { VoiceMode } from '../voice-mode';
import { AssetCardComponent } from './asset-card-component';
import { PasswordFormComponent } from './password-form-component';
import { VoiceControlsComponent } from './voice-controls-component';

/** Shows the controls during a voice visit, and the model's cards and forms until the user has answered them. */
@Component({
  selector: 'app-voice-screen',
  imports: [AssetCardComponent, PasswordFormComponent, VoiceControlsComponent],
  providers: [AssetProposals, PasswordPrompt],
  template: `
    @if (mode.isVoiceMode()) {
      <app-voice-controls />
    }
    @for (card of assets.pendingAssets(); track card.id) {
      <app-asset-card [card]="card" [class.above-controls]="mode.isVoiceMode()" />
    }
    @if (passwordPrompt.isPasswordOverlayVisible()) {
      <app-password-form />
    }
  `,
  styles: `
    :host-context(vesk-expandable-chat:not(.expanded)) {
      app-asset-card,
      app-password-form {
        display: none;
      }
    }
  `,
})
export class VoiceScreenComponent {
  protected readonly assets = inject(AssetProposals);
  protected readonly mode = inject(VoiceMode);
  protected readonly passwordPrompt = inject(PasswordPrompt);
}
