import { Component, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { pagedQuery } from '~/core/data/paged-query';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import type { NewConciergeItem } from '~/models/concierge-item';
import { NeedsPropertyComponent } from '~/properties/shared/needs-property-component';
import { parseAddressList } from '~/properties/shared/property-names';
import { pageProperty } from '~/pros/shared/page-property';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ConciergeApiService } from '../shared/concierge-api-service';
import { ItemCreation } from '../shared/requests/item-creation';
import {
  UPSELL_TYPES,
  readUpsell,
  reservationLabel,
  unknownReservationLabel,
  writeUpsellBody,
} from './upsell-request';

const choice = <T>(value: T | null = null) => new FormControl(value, Validators.required);

/**
 * Records what a guest has asked for, at the property `addressId` if it is known. With `editingUpsellId` it changes or
 * closes such a request.
 */
@Component({
  selector: 'app-add-upsell-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    NeedsPropertyComponent,
    PageComponent,
    SelectComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './add-upsell-page.html',
})
export class AddUpsellPage {
  private readonly params = inject(PageParams);
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly guestReservations = inject(GuestReservationsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  private readonly creation = new ItemCreation();

  protected readonly upsellId = this.params.get<number>('editingUpsellId');
  private readonly start = pageProperty({ asks: true });
  private readonly properties = this.start.properties;
  private readonly upsell = query(() =>
    this.upsellId ? this.conciergeApi.getConciergeItemById(this.upsellId) : null,
  );
  protected readonly reads = together(this.properties, this.upsell);
  protected readonly loaded = computed(
    () => this.properties.data() && (!this.upsellId || this.upsell.data()),
  );

  protected readonly propertyItems = computed(() => parseAddressList(this.properties.data() ?? []));
  protected readonly requestTypeItems = UPSELL_TYPES;

  /** The values of the edited upsell that are among the choices. */
  private readonly stored = computed(() => {
    const item = this.upsell.data();
    if (!item || !this.properties.data()) return undefined;
    const request = readUpsell(item);
    const property = this.propertyItems().find(({ value }) => value === request.property)?.value;
    const requestType = UPSELL_TYPES.find(({ value }) => value === request.requestType)?.value;
    return { property, reservation: property && request.reservation, requestType };
  });

  protected readonly form = new FormGroup({
    property: choice<number>(),
    reservation: choice<number>(),
    requestType: choice(this.upsellId ? null : 'early_checkin'),
  });
  protected readonly submission = new Submission(this.form, () =>
    this.upsellId ? this.stored() : { property: this.start.property()?.id },
  );
  protected readonly property = toSignal(this.form.controls.property.valueChanges);
  private readonly reservation = toSignal(this.form.controls.reservation.valueChanges);

  protected readonly reservations = pagedQuery(() => {
    const address_id = this.property();
    return address_id ? this.guestReservations.reservations({ address_id, state: 'active' }) : null;
  });
  private readonly ownReservationId = computed(() =>
    this.property() === this.stored()?.property ? this.stored()?.reservation : undefined,
  );
  /** The upsell's own reservation, if it is not among the active ones that are offered. */
  private readonly unlistedId = computed(() => {
    const id = this.ownReservationId();
    return this.reservations.pending() || this.reservations.data()?.some((stay) => stay.id === id)
      ? undefined
      : id;
  });
  private readonly unlisted = query(() => {
    const id = this.unlistedId();
    return id ? this.guestReservations.detail(id) : null;
  });
  protected readonly reservationItems = computed(() => {
    const items = (this.reservations.data() ?? []).map((stay) => ({
      value: stay.id,
      viewValue: reservationLabel(stay),
    }));
    const [id, stay] = [this.unlistedId(), this.unlisted.data()];
    if (!id || this.unlisted.pending()) return items;
    return [...items, { value: id, viewValue: stay ? reservationLabel(stay) : unknownReservationLabel(id) }];
  });
  protected readonly isChoosable = computed(() => !this.reservations.pending() && !this.unlisted.pending());

  constructor() {
    const propertyWithoutStays = computed(
      () => this.reservations.data()?.length === 0 && !this.ownReservationId() && this.property(),
    );
    effect(() => {
      if (propertyWithoutStays())
        untracked(() => this.util.showWarning('No reservations found for this property.'));
    });
    effect(() => {
      const [latest] = this.reservationItems();
      if (!this.upsellId && !this.reservation() && latest)
        untracked(() => this.form.controls.reservation.setValue(latest.value));
    });
  }

  protected onPropertyChange(): void {
    // Marks the reservation as changed, so that a later read does not bring the old one back.
    this.form.controls.reservation.markAsDirty();
    this.form.controls.reservation.setValue(null);
  }

  protected readonly addUpsell = async () => {
    if (!this.submission.check()) return;
    await this.submission.renew(this.upsell);
    const item = this.compose();
    if (!item) {
      this.submission.error.set('This choice is no longer offered. Please choose again.');
      return this.util.showError(this.submission.error());
    }
    try {
      await (this.upsellId ? this.update(this.upsellId, item) : this.creation.send(item));
    } catch (error) {
      const failure = this.upsellId
        ? 'Failed to update upsell: {message}'
        : 'Failed to add upsell: {message}';
      return this.util.showError(failureWith(failure, error));
    }
    await this.finish(this.upsellId ? 'Upsell updated successfully' : 'Upsell added successfully');
  };

  @Loading()
  protected async markAsDone(id: number): Promise<void> {
    try {
      await this.conciergeApi.updateConciergeItem(id, { action_name: 'mark_upsell_as_done', params: {} });
    } catch (error) {
      return this.util.showError(errorMessage(error));
    }
    await this.finish('Upsell marked as done');
  }

  private compose(): NewConciergeItem | undefined {
    const chosen = this.form.getRawValue();
    const type = UPSELL_TYPES.find(({ value }) => value === chosen.requestType);
    const property = this.propertyItems().find(({ value }) => value === chosen.property);
    const stay = this.reservationItems().find(({ value }) => value === chosen.reservation);
    if (!type || !property || !stay) return undefined;
    const subject = `${translate(type.viewValue)} for ${stay.viewValue} at ${property.viewValue}`;
    const body = writeUpsellBody({
      property: property.value,
      reservation: stay.value,
      requestType: type.value,
    });
    return { type: `upsell.${type.value}`, data: { subject, body, emails: [], attachments: [] } };
  }

  private update(id: number, { type, data }: NewConciergeItem): Promise<void> {
    return this.conciergeApi.updateConciergeItem(id, {
      action_name: 'update_request_data',
      params: { ...data, type },
    });
  }

  private finish(message: string): Promise<void> {
    this.util.showSuccess(message);
    return this.panel.leavePage(this.params, { backPage: 'upsells' });
  }
}
