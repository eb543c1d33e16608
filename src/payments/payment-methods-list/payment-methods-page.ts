import { Component, computed, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SelectItem } from '~/models/select-item';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { FabButtonComponent } from '~/ui-kit/layout/fab/fab-button-component';
import { FabComponent } from '~/ui-kit/layout/fab/fab-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { guardPress } from '~/ui-kit/press-guard';
import { PaymentMethodCardComponent } from '../shared/payment-method-card-component';
import { PaymentMethodsProvider } from '../shared/payment-methods-provider';

const KINDS: SelectItem[] = [
  { viewValue: 'Card', value: 'card', icon: 'assets/svg/card.svg' },
  { viewValue: 'Bank Account', value: 'us_bank_account', icon: 'assets/img/bank.png' },
];
const STATUSES: SelectItem[] = [
  { viewValue: 'Succeeded', value: 'succeeded', icon: 'assets/svg/checkmark-circle.svg' },
  { viewValue: 'Action Required', value: 'action_required', icon: 'assets/svg/warning.svg' },
];

/** Lists the account's cards and bank accounts. The parameters `kinds` and `statuses` keep the filters. */
@Component({
  selector: 'app-payment-methods-page',
  imports: [
    AlertComponent,
    FabButtonComponent,
    FabComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    PaymentMethodCardComponent,
    SelectComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './payment-methods-page.html',
  styleUrl: './payment-methods-page.scss',
})
export class PaymentMethodsPage {
  private readonly provider = inject(PaymentMethodsProvider);
  private readonly panel = inject(RightSidePanelService);
  protected readonly params = inject(PageParams);

  protected readonly kindItems = KINDS;
  protected readonly statusItems = STATUSES;
  protected readonly kinds = new FormControl(this.chosen('kinds'));
  protected readonly statuses = new FormControl(this.chosen('statuses'));
  protected readonly placeholders = Array.from({ length: 10 });

  // Never from the cache: a bank may have finished its step.
  protected readonly methods = query(() => ({ ...this.provider.methods, age: 0 }));
  protected readonly shown = computed(() => {
    const fits = (chosen: string[], value: string) => !chosen.length || chosen.includes(value);
    return (this.methods.data() ?? []).filter(
      ({ type, status }) => fits(this.chosen('kinds'), type) && fits(this.chosen('statuses'), status),
    );
  });

  protected readonly goToAddCard = guardPress(
    () => void this.panel.navigateTo('payment-methods/payment-method-form', { backPage: 'payment-methods' }),
  );

  private chosen(filter: 'kinds' | 'statuses'): string[] {
    return this.params.get<string[]>(filter) ?? [];
  }
}
