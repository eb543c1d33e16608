import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import type { PageData } from '~/core/navigation/page-route';
import { GiftCodeService } from '~/core/session/gift-code-service';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';

/** Receives links with a gift code, and keeps the code for the checkout. */
@Component({
  selector: 'app-gift-code-landing',
  imports: [LoaderComponent],
  template: '<vesk-loader />',
})
export class GiftCodeLandingComponent {
  constructor() {
    const { data, params } = inject(ActivatedRoute).snapshot;
    const code = (data as PageData).giftCode ?? (params['code'] as string);
    inject(GiftCodeService).apply(code);
    const notice = translate('"{code}" code applied! It will be used at checkout.', {
      code: code.toUpperCase(),
    });
    inject(UtilService).showSuccess(notice);
    void inject(CustomNavController).navigateRoot('overview');
  }
}
