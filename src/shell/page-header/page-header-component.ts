import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { Leaving } from '~/core/navigation/leaving';
import type { PageValues } from '~/core/navigation/page-params';
import type { PageData } from '~/core/navigation/page-route';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { DesktopHeaderComponent } from '~/ui-kit/layout/desktop-header/desktop-header-component';
import { TopNavComponent } from '../top-nav/top-nav-component';

/**
 * The header of a main page, stated once for all widths, above its `app-scroll-wrapper`:
 *
 *     <vesk-page-header title="Pros" canGoBack customBack="more" [loading]="pros.pending()">
 *       <vesk-search-input class="header-search" [delay]="300" (valueChange)="search.set($event)" />
 *       <vesk-small-button headerAction text="Add Pro" image="assets/svg/add.svg" (buttonClick)="add()" />
 *       <vesk-agent-button headerEnd text="Pro Search Agent" (buttonClick)="openAgent()" />
 *     </vesk-page-header>
 *
 * On a wide window all stand in one row, `headerEnd` at its right end. On a narrow one and in the right side panel,
 * `headerAction` and `headerEnd` are icons beside the title, and the rest (search, filters) is a row below it. Chips
 * (`headerChips`) follow the actions, or have a row of their own. What only one form has gets the class "wide-only" or
 * "narrow-only".
 */
@Component({
  selector: 'vesk-page-header',
  imports: [DesktopHeaderComponent, ImageComponent, NgTemplateOutlet, TopNavComponent, TranslatePipe],
  templateUrl: './page-header-component.html',
  styleUrl: './page-header-component.scss',
  encapsulation: ViewEncapsulation.None,
  // Removes the attribute `title`, which would also be the browser's tooltip.
  host: { '[attr.title]': 'null' },
})
export class PageHeaderComponent {
  private readonly leaving = inject(Leaving);
  private readonly window = inject(WindowService);
  private readonly inPanel = inject(IN_PANEL);
  private readonly route = inject(ActivatedRoute, { optional: true });
  protected readonly cantGoBack = (this.route?.snapshot.data as PageData | undefined)?.cantGoBack === true;

  readonly title = input.required<string>();
  /** On narrow windows, shows the logo in the place of the title. */
  readonly showFullLogo = input(false, { transform: booleanAttribute });

  readonly canGoBack = input(false, { transform: booleanAttribute });
  /** Leaves out the arrow on wide windows, where the side menu leads to the page. */
  readonly noBackWhenWide = input(false, { transform: booleanAttribute });
  /** The page to which the arrow leads, with its values. By default the page before. */
  readonly customBack = input<string | null>();
  readonly backValues = input<PageValues>({});

  /** Whether the page loads its first data. */
  readonly loading = input(false, { transform: booleanAttribute });
  /** Whether the page reads again what it shows. */
  readonly reloading = input(false, { transform: booleanAttribute });
  /** Whether the page shows an example: then only the way back can be pressed. */
  readonly resting = input(false, { transform: booleanAttribute });

  protected readonly isWide = computed(() => this.window.isDesktopRes && !this.inPanel());

  protected async goBack(): Promise<void> {
    await this.leaving.leavePage(this.customBack(), this.backValues());
  }
}
