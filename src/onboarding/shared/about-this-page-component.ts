import { booleanAttribute, Component, computed, ElementRef, inject, input } from '@angular/core';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { introOf } from '../about-this-page/page-intros';
import type { IntroducedPage } from '../introduced-page';
import { AboutThisPageService } from './about-this-page-service';
import { demoKindOf } from './demo-data/demo-kind';

/**
 * Surrounds the content of a page that introduces itself, and covers it with a card that says what the page is for.
 * Until the person has dismissed the card, nothing below can be pressed, so the page can show an example whose actions
 * do not work:
 *
 *     <vesk-about-this-page page="bills">
 *       <app-scroll-wrapper>…</app-scroll-wrapper>
 *     </vesk-about-this-page>
 *     <vesk-bottom-nav activeRoute="/more" />
 */
@Component({
  selector: 'vesk-about-this-page',
  imports: [ButtonComponent, TranslatePipe],
  templateUrl: './about-this-page-component.html',
  styleUrl: './about-this-page-component.scss',
})
export class AboutThisPageComponent {
  private readonly aboutThisPage = inject(AboutThisPageService);
  private readonly viewer = inject(Viewer);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly page = input.required<IntroducedPage>();
  /** False if the page already shows the account's own records. */
  readonly showsExample = input(true);
  /** If set, people can press what lies below the card, so nothing there may lead away from the page's example. */
  readonly isUsable = input(false, { transform: booleanAttribute });

  protected readonly isShown = computed(() => this.aboutThisPage.isShown(this.page()));
  protected readonly text = computed(() => introOf(this.page(), demoKindOf(this.viewer)));

  /** Hides the card at once. If the account could not save this, it is saved with the next card. */
  protected readonly dismiss = () => {
    this.aboutThisPage.dismiss(this.page()).catch(() => undefined);
    // Focuses the page, so that Tab and screen readers go on there: the focused button disappears.
    this.element.closest<HTMLElement>('[tabindex="-1"]')?.focus({ preventScroll: true });
  };
}
