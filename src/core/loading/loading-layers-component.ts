import { Component, inject } from '@angular/core';
import { inLook } from '../theme/theme-service';
import { TranslatePipe } from '../translation/translate-pipe';
import { FullScreenLoadingService } from './full-screen-loading-service';
import { loadingBox, loadingText } from './loading';
import { LoadingStateService } from './loading-state-service';
import { TopLayerDirective } from './top-layer-directive';

/** Covers the whole window while something runs. Only the root component has these layers. */
@Component({
  selector: 'app-loading-layers',
  imports: [TopLayerDirective, TranslatePipe],
  template: `
    @if (actionRuns()) {
      <div appTopLayer class="shield"></div>
    }
    @if (boxShown()) {
      <div appTopLayer class="dim">
        <div class="box" role="status">
          <span class="spinner"></span>{{ text() ?? 'Loading...' | translate }}
        </div>
      </div>
    }
    @if (logoShown()) {
      <div appTopLayer class="logo">
        <img [src]="inLook('assets/img/logo-white.svg')" alt="VESK" width="64" />
      </div>
    }
  `,
  styleUrl: './loading-layers-component.scss',
})
export class LoadingLayersComponent {
  protected readonly text = loadingText;
  protected readonly inLook = inLook;
  protected readonly actionRuns = inject(LoadingStateService).covered;
  protected readonly boxShown = loadingBox.any;
  protected readonly logoShown = inject(FullScreenLoadingService).isLoading;
}
