import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { readMapColors } from '~/core/map/map-colors';
import { ThemeService } from '~/core/theme/theme-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import type { FloorPlanScene } from './floor-plan-scene';
import { isLocalModel, modelAddress, SAMPLE_MODEL } from './model-address';
import { RoomScanService } from './room-scan-service';

/** The 3D floor plan of a property, filling its place. The model is chosen once, when the viewer starts. */
@Component({
  selector: 'vesk-floorplan-viewer',
  imports: [ImageComponent, LoaderComponent, SmallButtonComponent, TranslatePipe],
  templateUrl: './floorplan-viewer-component.html',
  styleUrl: './floorplan-viewer-component.scss',
})
export class FloorplanViewerComponent {
  private readonly roomScanService = inject(RoomScanService);
  private readonly theme = inject(ThemeService);
  private readonly destroyRef = inject(DestroyRef);

  readonly usdzUrl = input<string | null>(null);
  /** For a property without a model: shows the sample, and offers an upload. */
  readonly isDemo = input(false, { transform: booleanAttribute });
  /** If set, offers neither to scan nor to upload. */
  readonly viewOnly = input(false, { transform: booleanAttribute });
  readonly createFloorplan = output();
  readonly uploadFloorplan = output();
  readonly zoomOutToMap = output();

  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  private readonly scene = signal<FloorPlanScene | undefined>(undefined);
  private readonly model = computed(() => this.usdzUrl() || (this.isDemo() ? SAMPLE_MODEL : null));
  private readonly isAppleApp = Capacitor.getPlatform() === 'ios';
  private readonly isIOS = this.isAppleApp || inject(UtilService).getOs() === 'ios';
  private readonly hasScanner = signal(false);

  protected readonly state = signal<'loading' | 'loaded' | 'failed'>('loading');
  protected readonly isSample = computed(() => this.model() === SAMPLE_MODEL);
  protected readonly canScan = computed(() => !this.viewOnly() && (this.isIOS || this.hasScanner()));
  protected readonly canViewInAR = computed(
    () => this.isAppleApp && this.state() !== 'loading' && !!this.model(),
  );

  constructor() {
    afterNextRender(() => void this.start());
    void this.roomScanService.isSupported().then(({ supported }) => this.hasScanner.set(supported));
    effect(() => {
      this.theme.isDarkMode();
      this.scene()?.setColors(readMapColors());
    });
    this.destroyRef.onDestroy(() => this.scene()?.dispose());
  }

  protected async viewInAR(): Promise<void> {
    const model = this.model();
    const address = model && modelAddress(model);
    if (!address) return;
    if (isLocalModel(model)) return followArLink(address);
    try {
      await this.roomScanService.openARQuickLook(address);
    } catch {
      // The service has logged why.
      followArLink(address);
    }
  }

  private async start(): Promise<void> {
    try {
      const model = this.model();
      const [{ FloorPlanScene }, usdz] = await Promise.all([
        import('./floor-plan-scene'),
        model ? fetchModel(model) : null,
      ]);
      if (this.destroyRef.destroyed) return;
      const scene = new FloorPlanScene(this.container().nativeElement, () => this.zoomOutToMap.emit());
      this.scene.set(scene);
      if (usdz) await scene.show(usdz);
      this.state.set('loaded');
    } catch (error) {
      console.warn('The floor plan could not be loaded.', error);
      this.state.set('failed');
    }
  }
}

/** Bypasses `HttpClientService`: the address may be anybody's, and gets no token. */
async function fetchModel(model: string): Promise<ArrayBuffer> {
  const address = modelAddress(model);
  if (!address) throw new Error('This is no address of a model.');
  const response = await fetch(address, { credentials: 'omit' });
  if (!response.ok) throw new Error(`The model's address answers with ${response.status}.`);
  return response.arrayBuffer();
}

/** Safari opens AR Quick Look for a link of this form. */
function followArLink(href: string): void {
  const link = Object.assign(document.createElement('a'), { rel: 'ar', href });
  link.append(document.createElement('img'));
  document.body.appendChild(link).click();
  link.remove();
}
