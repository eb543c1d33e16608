import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ModalRef } from '~/core/modal/modal-ref';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { KeptPages } from '~/core/navigation/kept-pages';
import { PageHeader } from '~/core/navigation/page-header';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RightSidePanelService } from '../panel/right-side-panel-service';
import type { SuccessPageParams } from './success-page-params';

/**
 * Says how an action went, as a modal or in place of the form, and has a button to the next page:
 *
 *     await this.panel.replacePage(this.params, 'success', {
 *       header: 'Invoice Paid',
 *       buttonText: 'Ok',
 *       buttonRoute: 'bills',
 *     });
 */
@Component({
  selector: 'app-success-page',
  imports: [ButtonComponent, ErrorMessageComponent, ImageComponent, TranslatePipe],
  template: `
    <vesk-image class="no-margin badge" width="24" [src]="icon" />
    <h2 id="notice-title">{{ notice.header ?? '' | translate }}</h2>
    <p>{{ notice.body ?? '' | translate }}</p>
    @if (notice.note; as note) {
      <p class="extra-top-padding">
        <b>{{ 'Note:' | translate }}</b> {{ note | translate }}
      </p>
    }
    @if (error()) {
      <vesk-error-message [text]="error()" />
    }
    <div class="buttons stacked">
      @if (notice.secondButtonText; as text) {
        <vesk-button class="primary full-width" type="button" [text]="text" [action]="runSecond" />
      }
      <vesk-button
        type="button"
        [class]="notice.secondButtonText ? 'full-width' : 'primary full-width'"
        [text]="notice.buttonText ?? 'Go to Schedule'"
        [action]="leadOn"
      />
    </div>
  `,
  styleUrl: '../notice.scss',
})
export class SuccessPage {
  private readonly modal = inject<ModalRef<void>>(ModalRef, { optional: true });
  private readonly router = inject(Router);
  private readonly navCtrl = inject(CustomNavController);
  private readonly kept = inject(KeptPages);
  private readonly panel = inject(RightSidePanelService);

  private readonly params = inject(PageParams);
  protected readonly notice = this.params.all() as SuccessPageParams;
  protected readonly icon = `assets/svg/${this.notice.icon ?? 'complete-checkmark'}.svg`;
  protected readonly error = signal('');

  protected readonly leadOn = pressAction(() => this.openNextPage(), this.error);
  protected readonly runSecond = pressAction(async () => {
    await this.notice.secondCustomAction?.();
    this.modal?.close();
  }, this.error);

  constructor() {
    // Leaves out the title if the action has failed, which the icon tells.
    if (this.notice.icon) inject(PageHeader, { optional: true })?.title.set('');
    // Opens the Overview if nobody has passed a notice.
    if (!Object.keys(this.notice).length) void this.navCtrl.navigateRoot('overview');
  }

  private async openNextPage(): Promise<void> {
    const { returnTo, buttonRoute = 'overview' } = this.notice;
    if (returnTo) {
      await this.panel.returnTo(this.params, returnTo);
    } else {
      this.notice.actionSubject?.next();
      // The page below a modal is made anew: what it shows is outdated, or could not be loaded.
      if (this.modal && this.router.url.includes(buttonRoute)) {
        await this.navCtrl.navigateRoot('reload');
        this.kept.clear();
      }
      await this.navCtrl.navigateRoot(buttonRoute);
      this.modal?.close();
    }
  }
}
