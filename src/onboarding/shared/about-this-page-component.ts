import { booleanAttribute, Component, computed, ElementRef, inject, input } from '@angular/core';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { introOf } from '../about-this-page/page-intros';
import type { IntroducedPage } from '../introduced-page';
import { AboutThisPageService } from './about-this-page-service';
import { demoKindOf } from './demo-data/demo-kind';

/**
 * Stands around the content of a page that introduces itself, and lays a card over it that says what the page is
 * for. Until the person has read it, nothing below can be pressed, so the page shows its example there without any
 * care for actions:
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
  /** False where the page already shows the account's own records. */
  readonly showsExample = input(true);
  /** What lies below the card can be pressed too. The page then sees to it that nothing leads away from its example. */
  readonly isUsable = input(false, { transform: booleanAttribute });

  protected readonly isShown = computed(() => this.aboutThisPage.isShown(this.page()));
  protected readonly text = computed(() => introOf(this.page(), demoKindOf(this.viewer)));

  /** The page goes on at once. What could not be saved is saved with the next card. */
  protected readonly dismiss = () => {
    this.aboutThisPage.dismiss(this.page()).catch(() => undefined);
    // The button goes: the Tab key and screen readers go on from the page.
    this.element.closest<HTMLElement>('[tabindex="-1"]')?.focus({ preventScroll: true });
  };
}
