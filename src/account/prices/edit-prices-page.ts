import { Component, computed, effect, ElementRef, inject, untracked } from '@angular/core';
import { type AbstractControl, FormControl, FormRecord } from '@angular/forms';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { holdsEntries, Leaving } from '~/core/navigation/leaving';
import { PageParams } from '~/core/navigation/page-params';
import { centsOf } from '~/core/util/cents-of';
import { UtilService } from '~/core/util/util-service';
import { AddressPricesService, type NewPrice } from '~/properties/shared/address-prices-service';
import { NoPropertiesComponent } from '~/properties/shared/no-properties-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PropertyPrices } from './property-prices';

type Amount = string | number;

const isPrice = ({ value }: AbstractControl<Amount>) => (centsOf(value) === null ? { required: true } : null);

/** Edits the base prices of one property. Parameter: `addressId`. */
@Component({
  selector: 'app-edit-prices-page',
  imports: [
    PageComponent,
    ServiceTitlePipe,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FilterComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    NoPropertiesComponent,
    TextComponent,
  ],
  templateUrl: './edit-prices-page.html',
  styles: 'vesk-filter { align-self: center; justify-self: center; max-width: 100%; }',
})
export class EditPricesPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly leaving = inject(Leaving);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly addressPrices = inject(AddressPricesService);
  private readonly util = inject(UtilService);

  protected readonly prices = new PropertyPrices();
  protected readonly services = computed(
    () => this.prices.services()?.filter(({ billing_type }) => billing_type !== 'price_later') ?? [],
  );
  private readonly ids = computed(() => this.services().map(({ id }) => id), {
    equal: (a, b) => a.join() === b.join(),
  });

  /** Each property has a form of its own. Its fields are named by the ids of the price rows. */
  protected readonly submission = computed(() => {
    const field = () => new FormControl<Amount>(0, { nonNullable: true, validators: isPrice });
    return new Submission(new FormRecord(Object.fromEntries(this.ids().map((id) => [id, field()]))));
  });

  constructor() {
    effect(() => {
      const dollars = this.services().map(({ id, prices }) => [id, (prices.base_price ?? 0) / 100] as const);
      const submission = this.submission();
      untracked(() => submission.fill(Object.fromEntries(dollars)));
    });
    effect(() => {
      const addressId = this.prices.addressId();
      if (addressId) untracked(() => this.params.set({ addressId }));
    });
  }

  protected changeProperty(id: number): void {
    // The present property and its prices stay until the person agrees to lose changes.
    this.prices.control.setValue(this.prices.addressId() ?? null);
    this.leaving.leave(holdsEntries(this.element), () => this.prices.changeProperty(id));
  }

  protected readonly saveChanges = async () => {
    const [addressId, submission] = [this.prices.addressId(), this.submission()];
    if (!addressId || this.prices.isChanging() || !submission.check()) return;
    this.prices.error.set('');
    const newPrices = Object.entries(submission.changes()).map(([id, amount]) => ({
      no_team_address_service_id: id,
      price: String(centsOf(amount)),
    }));
    try {
      await this.send(addressId, newPrices);
      await this.panel.leavePage(this.params, { backPage: 'my-prices' });
    } catch (error) {
      submission.error.set(errorMessage(error));
      this.util.showError(errorMessage(error), 10_000);
    }
  };

  @Loading({ bar: true })
  private async send(addressId: number, newPrices: NewPrice[]): Promise<void> {
    await this.addressPrices.changePrices(addressId, newPrices);
  }
}
