import { Component, computed, effect, inject, input, linkedSignal, output } from '@angular/core';
import type { Map as LibraryMap } from 'maplibre-gl';
import { query } from '~/core/data/query';
import type { Covered } from '~/core/map/map-component';
import { isModalOpen } from '~/core/modal/open-modals';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageVisibility } from '~/core/navigation/page-visibility';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { OverviewRecords } from '../overview-records';
import { Portfolio } from '../portfolio';
import { FloorplanViewerComponent } from './floorplan-viewer-component';
import { RoomScanService } from './room-scan-service';

/** Lies over the Overview's map, and shows the floor plan once the person has zoomed all the way into the property. */
@Component({
  selector: 'app-floor-plan-layer',
  imports: [
    FloorplanViewerComponent,
    LoadErrorComponent,
    LoaderComponent,
    SmallButtonComponent,
    TranslatePipe,
  ],
  template: `
    @if (isOpen()) {
      <section
        [attr.aria-label]="'Floor plan' | translate"
        [style.padding-left.px]="covered().left"
        [style.padding-bottom.px]="covered().bottom"
      >
        <div class="place">
          @if (summary.data(); as property) {
            @defer (on immediate) {
              <!-- Each model gets a viewer of its own. -->
              @for (model of [property.usdz_url || '']; track model) {
                <vesk-floorplan-viewer
                  [usdzUrl]="model"
                  [isDemo]="!model"
                  [viewOnly]="records.isExample()"
                  (zoomOutToMap)="onFloorplanZoomOut()"
                  (createFloorplan)="createFloorplan()"
                  (uploadFloorplan)="uploadFloorplan()"
                />
              }
            } @placeholder {
              <div class="note"><vesk-loader />{{ 'Loading 3D Viewer...' | translate }}</div>
            } @error {
              <div class="note" role="alert">{{ 'This page could not be loaded.' | translate }}</div>
            }
          } @else {
            <vesk-load-error class="note" [query]="summary" />
          }
          <vesk-small-button
            class="close"
            image="assets/svg/close.svg"
            text="Back to Map"
            (buttonClick)="onFloorplanZoomOut()"
          />
        </div>
      </section>
    }
  `,
  styles: `
    @use './note';

    section {
      position: absolute;
      inset: 0;
      z-index: 3;
      background: color-mix(in srgb, var(--vesk-bg-primary) 97%, transparent);
    }
    .place {
      position: relative;
      height: 100%;
    }
    .close {
      position: absolute;
      top: 12px;
      left: 12px;
    }
  `,
  host: { '(document:keydown.escape)': 'pressEscape($event)' },
})
export class FloorPlanLayerComponent {
  private readonly portfolio = inject(Portfolio);
  private readonly roomScanService = inject(RoomScanService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly visibility = inject(PageVisibility);
  private readonly util = inject(UtilService);
  protected readonly records = inject(OverviewRecords);

  readonly map = input.required<LibraryMap>();
  /** The property that the map has flown to, around which its zoom is limited. */
  readonly propertyId = input.required<number | null>();
  readonly covered = input.required<Covered>();
  /** Asks the map to fly to the property again. */
  readonly closed = output();

  /** Shows the map first for every selected property. */
  private readonly propertyViewMode = linkedSignal<number | null, 'map' | 'floorplan'>({
    source: this.propertyId,
    computation: () => 'map',
  });
  protected readonly isOpen = computed(() => this.propertyViewMode() === 'floorplan');
  protected readonly summary = query(() => {
    const id = this.propertyId();
    return id && this.isOpen() ? this.records.source().summary(id) : null;
  });

  constructor() {
    effect((onCleanup) => {
      const map = this.map();
      if (this.propertyId() === null) return;
      const listener = map.on('zoom', (event) => {
        const room = map.getMaxZoom() - map.getZoom();
        // Opens the floor plan only if the person has zoomed: the flight out of a plan begins that close, too.
        if (room <= 0.5 && !('isFlight' in event)) this.propertyViewMode.set('floorplan');
        else if (room > 2) this.propertyViewMode.set('map');
      });
      onCleanup(() => listener.unsubscribe());
    });
  }

  protected pressEscape(event: Event): void {
    const isOurs =
      this.visibility.visible() && !isModalOpen() && !this.panel.isOpen() && !event.defaultPrevented;
    if (this.isOpen() && isOurs) this.onFloorplanZoomOut();
  }

  protected onFloorplanZoomOut(): void {
    this.propertyViewMode.set('map');
    this.closed.emit();
  }

  protected async createFloorplan(): Promise<void> {
    const addressId = this.propertyId();
    if (!addressId) return this.util.showError('Please select a property first.');
    if (!this.portfolio.properties().some(({ id }) => id === addressId))
      return this.util.showError('Could not find the selected property.');
    const { supported, reason } = await this.roomScanService.isSupported();
    if (supported) await this.navCtrl.navigateForward('ar-room-scan', { addressId });
    else this.util.showError(reason || 'AR room scanning is not available on this device.');
  }

  protected uploadFloorplan(): void {
    this.util.showSuccess('Opening file picker...');
  }
}
