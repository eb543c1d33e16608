import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { handedProposal } from '../proposals/proposal-exit';
import { narrowedTo } from '../proposals/proposal-rules';
import { BookingFrameComponent } from './booking-frame-component';
import { ProposalBooking } from './proposal-booking';

/** Asks for the property if a proposal is valid at several. Parameters: `ProposalParams`. */
@Component({
  selector: 'app-choose-property-to-book-page',
  imports: [
    BookingFrameComponent,
    ButtonComponent,
    CardComponent,
    FormDirective,
    RadioButtonComponent,
    TranslatePipe,
  ],
  template: `
    <app-booking-frame [proposal]="proposal" [canGoBack]="!params.get('clientHubUuId')">
      <form [veskForm]="submission">
        <vesk-card>
          <div class="fields">
            <h2 class="header-inline">{{ 'Choose Property to Book' | translate }}</h2>
            <vesk-radio-button
              errorMessage="Please select a property."
              [items]="addressItems"
              [form]="form.controls.address"
            />
          </div>
        </vesk-card>
        <vesk-button class="primary full-width" text="Next" [action]="next" />
      </form>
    </app-booking-frame>
  `,
  styleUrl: './_form.scss',
})
export class ChoosePropertyToBookPage {
  private readonly booking = inject(ProposalBooking);
  protected readonly params = inject(PageParams);

  protected readonly proposal = handedProposal();
  protected readonly addressItems = (this.proposal?.customer.address_ids ?? []).map((value, index) => {
    const property = this.proposal?.customer.addresses?.[index];
    return { value, viewValue: property?.address_name || property?.address || '', isName: true };
  });
  protected readonly form = new FormGroup({
    address: new FormControl(this.params.get<number>('addressId') ?? null, Validators.required),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly next = async () => {
    const addressId = this.form.controls.address.value;
    if (!this.submission.check() || !this.proposal || !addressId) return;
    this.params.set({ addressId });
    await this.booking.bookJobForProposal({
      ...this.params.kept(),
      proposal: narrowedTo(this.proposal, addressId),
    });
  };
}
