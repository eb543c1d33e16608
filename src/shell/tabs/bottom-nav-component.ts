import { Component, effect, inject, input } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { Leaving } from '~/core/navigation/leaving';
import { PagesAhead } from '~/core/navigation/pages-ahead';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { Viewer } from '~/core/session/viewer';
import { WrapperLocalStorageService } from '~/core/storage/wrapper-local-storage-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { AiLoaderComponent } from '~/ui-kit/layout/ai-loader/ai-loader-component';

const TABS = [
  { label: 'Chat', target: '/chat' },
  { label: 'Properties', target: '/overview', icon: 'home' },
  { label: 'Schedule', target: '/schedule', icon: 'calendar' },
  { label: 'Messages', target: '/messages', icon: 'chatbubbles' },
  { label: 'More', target: '/more', icon: 'ellipsis-horizontal' },
];

/** The tab bar at the end of main pages on narrow windows, the counterpart of the side menu. */
@Component({
  selector: 'vesk-bottom-nav',
  imports: [AiLoaderComponent, ImageComponent, PrefetchDirective, TranslatePipe],
  templateUrl: './bottom-nav-component.html',
  styleUrl: './bottom-nav-component.scss',
  host: { '[hidden]': 'inPanel()' },
})
export class BottomNavComponent {
  private readonly navCtrl = inject(CustomNavController);
  private readonly leaving = inject(Leaving);
  private readonly viewer = inject(Viewer);
  private readonly device = inject(WrapperLocalStorageService);
  protected readonly inPanel = inject(IN_PANEL);

  /** The target of the tab to which the page belongs, such as "/messages". */
  readonly activeRoute = input<string>();

  protected readonly tabs = TABS;

  constructor() {
    const ahead = inject(PagesAhead);
    effect(() => ahead.fetch(this.tabs.map(({ target }) => this.addressOf(target))));
  }

  /** Rental accounts have one schedule for all properties, other accounts one for each. */
  protected addressOf(target: string): string {
    return target === '/schedule' && !this.viewer.isRental() ? '/schedule-list' : target;
  }

  protected async open(event: Event, target: string): Promise<void> {
    event.preventDefault();
    const address = this.addressOf(target);
    await this.leaving.leaveAll(() => {
      if (target === '/schedule')
        this.device.setSingleData('shouldShowAllToDosPage', String(this.viewer.isRental()));
      return this.navCtrl.navigateForward(address);
    }, address);
  }
}
