import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { errorMessage, isNotFound } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { translate } from '~/core/translation/translation-service';
import { WindowService } from '~/core/window/window-service';
import { SharedLinkService } from '~/messages/shared/links/shared-link-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { ACTION_PAGES, type ActionPageParams } from './action-pages';

/** Opens the page for the action of an AI task's public link, or says why it cannot. Parameter: `uuid`. */
@Component({
  selector: 'app-shared-link-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    ImageComponent,
    LoaderComponent,
    ScrollWrapperComponent,
    TextComponent,
    WrapperComponent,
  ],
  template: `
    <app-scroll-wrapper>
      <vesk-wrapper class="extra-top-padding">
        @if (!loaded()) {
          <vesk-loader />
        } @else if (expired()) {
          <vesk-card>
            <div class="outcome">
              <vesk-image class="no-margin" width="48" src="assets/svg/warning.svg" />
              <vesk-text header="Link Expired" />
              <vesk-text body="This link is no longer valid. Please contact support for a new one." />
              <vesk-button class="primary" text="Ok" [action]="leave" />
            </div>
          </vesk-card>
        } @else if (isDone()) {
          <vesk-card>
            <div class="outcome success" role="status">
              <vesk-image class="no-margin" width="48" src="assets/svg/checkmark-circle.svg" />
              <vesk-text header="Payment Method Added!" />
              <vesk-text body="Your card was saved successfully." />
              <vesk-text smallSecondaryBody="You can now close this page." />
            </div>
          </vesk-card>
        } @else if (openAction(); as open) {
          <vesk-card>
            <div class="outcome">
              <vesk-text body="Please add your payment method below." />
              <vesk-button class="primary" text="Add Payment Method" [action]="open" />
            </div>
          </vesk-card>
        } @else {
          <div class="outcome">
            <vesk-error-message [text]="errorMessage()" />
            <vesk-button class="primary" text="Ok" [action]="leave" />
          </div>
        }
      </vesk-wrapper>
    </app-scroll-wrapper>
  `,
  styleUrl: './outcome.scss',
})
export class SharedLinkPage {
  private readonly params = inject(PageParams);
  private readonly sharedLinks = inject(SharedLinkService);
  private readonly authState = inject(AuthState);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly windowService = inject(WindowService);
  private readonly inPanel = inject(IN_PANEL);
  private readonly life = inject(DestroyRef);

  protected readonly loaded = signal(false);
  protected readonly expired = signal(false);
  protected readonly errorMessage = signal('');
  /** Opens the panel again for a visitor who has closed it: this page stays below. */
  protected readonly openAction = signal<(() => Promise<void>) | null>(null);
  protected readonly leave = () => this.navCtrl.navigateRoot('overview');
  protected readonly isDone = computed(() =>
    this.sharedLinks.executed().has(this.params.get<string>('uuid') ?? ''),
  );

  constructor() {
    this.follow(this.params.get<string>('uuid'))
      .catch((error: unknown) =>
        isNotFound(error) ? this.expired.set(true) : this.errorMessage.set(errorMessage(error)),
      )
      .finally(() => this.loaded.set(true));
  }

  private async follow(uuid: string | undefined): Promise<void> {
    if (!uuid) throw new Error('Invalid link.');
    const sharedLink = await this.sharedLinks.getSharedLink(uuid);
    const { expired, action_type } = sharedLink.shared_link_data;
    if (expired) return this.expired.set(true);
    const path = ACTION_PAGES.get(action_type);
    if (!path) throw new Error(translate('Unsupported action: {type}', { type: action_type }));
    if (this.life.destroyed) return;

    const values = { uuid, sharedLink } satisfies ActionPageParams;
    // Replaces this page where possible: a step back to it would open the next page again.
    if (this.authState.signedIn()) {
      await this.navCtrl.navigateRoot('overview');
      await this.panel.navigateTo(path, values, { only: true, inPanel: true });
    } else if (this.windowService.isDesktopRes && !this.inPanel()) {
      const open = () => this.panel.navigateTo(path, values);
      this.openAction.set(open);
      await open();
    } else {
      await this.panel.replacePage(this.params, path, values);
    }
  }
}
