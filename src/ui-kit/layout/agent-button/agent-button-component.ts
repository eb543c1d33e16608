import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';
import { AiLoaderComponent } from '../ai-loader/ai-loader-component';

/** A chip that leads to an AI agent. Only rental accounts have agents: others see the chip only with `forceShow`. */
@Component({
  selector: 'vesk-agent-button',
  imports: [AiLoaderComponent, ImageComponent, TranslatePipe],
  template: `
    @if (isShown()) {
      <button
        type="button"
        [class.inactive]="!isEnabled()"
        [attr.aria-label]="text() ? null : (label() | translate)"
        (click)="buttonClick.emit()"
      >
        <i class="agent-frame"></i>
        <vesk-ai-loader class="agent-icon-small" [colored]="isEnabled()" />
        @if (text()) {
          <span>{{ text() | translate }}</span>
        }
        @if (showDropdown()) {
          <vesk-image class="no-margin" src="assets/svg/chevron-down-outline.svg" width="14" />
        }
      </button>
    }
  `,
  styleUrl: './agent-button-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AgentButtonComponent {
  private readonly viewer = inject(Viewer);

  /** Whether the agent is on; the button leads to it either way. */
  readonly isEnabled = input(true, { transform: booleanAttribute });
  readonly text = input('');
  /** The name of a button that has no text. */
  readonly label = input('');
  readonly showDropdown = input(false, { transform: booleanAttribute });
  readonly forceShow = input(false, { transform: booleanAttribute });
  readonly buttonClick = output<void>();

  protected readonly isShown = computed(() => this.viewer.isRental() || this.forceShow());
}
