import { booleanAttribute, Component, input, output } from '@angular/core';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { ScrollWrapperComponent } from '../scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '../top-nav/top-nav-component';

/**
 * The frame of most pages: a top bar, and a body in one column that scrolls below it.
 *
 *     <app-page title="Edit Rooms" canGoBack>…</app-page>
 *
 * A page with several actions in its bar, or with another shape of body, uses the three elements of this template
 * itself.
 */
@Component({
  selector: 'app-page',
  imports: [ScrollWrapperComponent, TopNavComponent, WrapperComponent],
  template: `
    <vesk-top-nav
      [title]="title()"
      [titleInPanel]="titleInPanel()"
      [titleIsName]="titleIsName()"
      [canGoBack]="canGoBack()"
      [customBack]="customBack()"
      [noLogo]="noLogo()"
      [loading]="loading()"
      [linkIcon]="linkIcon()"
      [linkLabel]="linkLabel()"
      (linkAction)="linkAction.emit()"
    />
    <app-scroll-wrapper>
      <vesk-wrapper
        [class.extra-top-padding]="padding() !== 'none'"
        [class.extra-bottom-padding]="padding() === 'both'"
      >
        <ng-content />
      </vesk-wrapper>
    </app-scroll-wrapper>
  `,
  // Has no box of its own, so that the bar and the scrolling body share the height of the page.
  styles: ':host { display: contents; }',
  // Removes the attribute `title`, which would also be the browser's tooltip.
  host: { '[attr.title]': 'null' },
})
export class PageComponent {
  readonly title = input<string | null>();
  readonly titleInPanel = input<string | null>();
  readonly titleIsName = input(false, { transform: booleanAttribute });
  readonly canGoBack = input(false, { transform: booleanAttribute });
  readonly customBack = input<string | null>();
  readonly noLogo = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });
  /** The icon and the label of the bar's only action. */
  readonly linkIcon = input<string | null>();
  readonly linkLabel = input<string | null>();
  readonly linkAction = output();
  /** The space above the body, or above and below it. */
  readonly padding = input<'none' | 'top' | 'both'>('top');
}
