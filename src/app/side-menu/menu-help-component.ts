import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { APP_VERSION } from '~/core/environment/app-version';
import { environment } from '~/core/environment/environment';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

const LONG_PRESS = 1000;

/** Links to the product's web site and help centre, if the deployment has them. */
@Component({
  selector: 'app-menu-help',
  imports: [ImageComponent, TranslatePipe],
  template: `
    @if (links().length) {
      <button type="button" class="entry" [attr.aria-expanded]="isOpen()" (click)="isOpen.set(!isOpen())">
        <vesk-image class="no-margin" src="assets/svg/help-circle.svg" width="18" />
        <span class="label">{{ 'Help' | translate }}</span>
        <vesk-image class="no-margin chevron label" src="assets/svg/chevron-down.svg" width="14" />
      </button>
      @if (isOpen()) {
        @for (link of links(); track link.id) {
          <button
            type="button"
            class="entry"
            [title]="link.label | translate"
            [attr.data-testid]="'nav-help-' + link.id"
            (click)="util.openUrl(link.address)"
            (pointerdown)="startLongPress(link.id)"
            (pointerup)="endLongPress()"
            (pointerleave)="endLongPress()"
          >
            <vesk-image class="no-margin" width="18" [src]="'assets/svg/' + link.icon + '.svg'" />
            <span class="label">{{ link.label | translate }}</span>
          </button>
        }
      }
    }
  `,
})
export class MenuHelpComponent {
  protected readonly util = inject(UtilService);

  readonly isRental = input(false);
  /** Whether the links start open, for people who are new here. */
  readonly startsOpen = input(false);

  protected readonly isOpen = linkedSignal(() => this.startsOpen());
  private readonly showsVersion = signal(false);
  private longPress?: ReturnType<typeof setTimeout>;

  protected readonly links = computed(() => {
    const { web_site: site, help_center: help } = environment;
    const documentation = this.showsVersion() ? `v${APP_VERSION}` : 'Documentation';
    return [
      {
        id: 'pricing',
        label: 'Pricing',
        icon: 'pricetag',
        address: this.isRental() && site && `${site}/pricing`,
      },
      {
        id: 'whats-new',
        label: "What's New?",
        icon: 'newspaper',
        address: site && `${site}/blog?tag=changelog`,
      },
      { id: 'documentation', label: documentation, icon: 'book', address: help },
      {
        id: 'terms',
        label: 'Terms',
        icon: 'document-text',
        address: site && `${site}/legal/property-managers-customer`,
      },
    ].filter((link): link is typeof link & { address: string } => !!link.address);
  });

  /** A long press on "Documentation" shows the version, for support. */
  protected startLongPress(id: string): void {
    if (id === 'documentation') this.longPress = setTimeout(() => this.showsVersion.set(true), LONG_PRESS);
  }

  protected endLongPress(): void {
    clearTimeout(this.longPress);
  }
}
