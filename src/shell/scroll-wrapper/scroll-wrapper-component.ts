import { CdkScrollable } from '@angular/cdk/scrolling';
import {
  booleanAttribute,
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  input,
  untracked,
  viewChild,
} from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageInWindow } from '~/core/navigation/page-in-window';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { WindowService } from '~/core/window/window-service';
import { RightSidePanelService } from '../panel/right-side-panel-service';

/**
 * The scrolling body of a page, in one column. On desktop windows, a full page can have another column at each side:
 *
 *     <app-scroll-wrapper>
 *       <vesk-wrapper>…</vesk-wrapper>
 *       <div rightColumn>…</div>
 *     </app-scroll-wrapper>
 *
 * When the window becomes wider, a full page moves into the right side panel, over the Overview page.
 */
@Component({
  selector: 'app-scroll-wrapper',
  imports: [CdkScrollable],
  templateUrl: './scroll-wrapper-component.html',
  styleUrl: './scroll-wrapper-component.scss',
  host: { '[class.in-modal]': 'inModal' },
})
export class ScrollWrapperComponent {
  private readonly current = inject(PageInWindow);
  private readonly params = inject(PageParams, { optional: true });
  private readonly authState = inject(AuthState);
  private readonly panel = inject(RightSidePanelService);
  private readonly windowService = inject(WindowService);
  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');

  private readonly inPanel = inject(IN_PANEL);
  protected readonly inModal = inject(ModalRef, { optional: true }) !== null;
  protected readonly hasRoom = computed(() => !this.inPanel() && !this.inModal);

  /** Takes the whole width, without columns: for main pages, which never move into the panel. */
  readonly isfullWidthContent = input(false, { transform: booleanAttribute });
  readonly desktopWidthContent = input<'portrait' | 'normal' | 'large'>('portrait');
  readonly showCardDesign = input(false, { transform: booleanAttribute });
  readonly widerRightColumn = input(false, { transform: booleanAttribute });

  constructor() {
    let width = this.windowService.windowSize;
    effect(() => {
      if (this.windowService.windowSize === width) return;
      width = this.windowService.windowSize;
      if (this.windowService.isDesktopRes) untracked(() => void this.moveIntoPanel());
    });
  }

  scrollTo(place: ScrollToOptions): void {
    this.scroller().nativeElement.scrollTo(place);
  }

  private async moveIntoPanel(): Promise<void> {
    // Neither kept pages nor pages in modals move.
    const isPage = this.params !== null && this.params === this.current.page?.params;
    if (!isPage || this.isfullWidthContent() || this.panel.isOpen() || !this.authState.signedIn()) return;
    // Stays between signing up and the first booking: the application shows only the page then.
    if (this.params?.get('isSelfBooking')) return;
    await this.panel.takePage();
  }
}
