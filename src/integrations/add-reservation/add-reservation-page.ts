import { Component, computed, inject } from '@angular/core';
import { type AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { DateTime } from 'luxon';
import { selectTimeOpts } from '~/booking/shared/time-options';
import { Steps } from '~/core/data/steps';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { Loading } from '~/core/loading/loading';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import { NeedsPropertyComponent } from '~/properties/shared/needs-property-component';
import { parseAddressList } from '~/properties/shared/property-names';
import { pageProperty } from '~/pros/shared/page-property';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { DatepickerComponent } from '~/ui-kit/elements/datepicker/datepicker-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import type { GuestReservation, NewGuestReservation } from '../shared/guest-reservation';
import { GuestReservationsService } from '../shared/guest-reservations-service';

type Count = number | string | null;

/** Enters a stay by hand. Parameter: `addressId`, if the property is known. */
@Component({
  selector: 'app-add-reservation-page',
  imports: [
    ButtonComponent,
    CardComponent,
    DatepickerComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    NeedsPropertyComponent,
    PageComponent,
    SelectComponent,
  ],
  templateUrl: './add-reservation-page.html',
  styles: `
    .pairs {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: 16px 12px;
    }
  `,
})
export class AddReservationPage {
  private readonly guestReservations = inject(GuestReservationsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly steps = new Steps();
  private readonly util = inject(UtilService);

  protected readonly inPanel = inject(IN_PANEL);
  protected readonly times = selectTimeOpts();
  private readonly start = pageProperty({ asks: true });
  protected readonly properties = this.start.properties;
  protected readonly propertyItems = computed(() => parseAddressList(this.properties.data() ?? []));

  protected readonly form = new FormGroup({
    property: new FormControl<number | null>(null, Validators.required),
    checkInDate: new FormControl<Date | null>(null, Validators.required),
    checkInTime: new FormControl<string | null>(null),
    checkOutDate: new FormControl<Date | null>(null, Validators.required),
    checkOutTime: new FormControl<string | null>(null),
    guests: new FormControl<Count>(null),
    adults: new FormControl<Count>(null),
    children: new FormControl<Count>(null),
    infants: new FormControl<Count>(null),
    pets: new FormControl<Count>(null),
  });
  protected readonly submission = new Submission(this.form, () => ({ property: this.start.property()?.id }));

  constructor() {
    keepEntered(this.form, () => this.submission.changes());
    const { checkInDate, checkOutDate } = this.form.controls;
    checkOutDate.addValidators(({ value }: AbstractControl<Date | null>) =>
      value && checkInDate.value && value <= checkInDate.value ? { beforeCheckIn: true } : null,
    );
    checkInDate.valueChanges.subscribe(() => checkOutDate.updateValueAndValidity());
  }

  protected readonly addReservation = async () => {
    const { property, checkInDate, checkOutDate, ...entered } = this.form.getRawValue();
    if (!this.submission.check() || !property || !checkInDate || !checkOutDate) return;
    try {
      await this.create({
        address_id: property,
        check_in_date: dayOf(checkInDate),
        check_in_time: entered.checkInTime || null,
        check_out_date: dayOf(checkOutDate),
        check_out_time: entered.checkOutTime || null,
        total_guests: countOf(entered.guests),
        total_adults: countOf(entered.adults),
        total_children: countOf(entered.children),
        total_pets: countOf(entered.pets),
        total_infants: countOf(entered.infants),
      });
    } catch (error) {
      return this.util.showError(
        failureWith('Error creating reservation, please try again. {message}', error),
      );
    }
    this.form.markAsPristine();
    this.util.showSuccess('Reservation created successfully');
    await this.panel.leavePage(this.params, { backPage: 'more/reservations' });
  };

  @Loading({ timeout: 60 })
  private async create(stay: NewGuestReservation): Promise<void> {
    await this.steps.create<unknown>(
      JSON.stringify(stay),
      () => this.guestReservations.create(stay),
      () => this.find(stay),
    );
    this.steps.reset();
  }

  /**
   * Finds the new stay by its dates if the answer was lost. Leaves out stays from sites: they may have the same dates.
   */
  private async find(stay: NewGuestReservation): Promise<GuestReservation | undefined> {
    const { address_id, check_in_date, check_out_date } = stay;
    const { rows } = await this.guestReservations.reservations({ address_id, state: 'active' }).fetch(1);
    // Dates in lists may have a time.
    return rows.find(
      (other) =>
        other.guest_reservation_source_type?.name === 'Add Manually' &&
        other.check_in_date.startsWith(check_in_date) &&
        other.check_out_date.startsWith(check_out_date),
    );
  }
}

/** The chosen day, whatever the device's time zone. */
const dayOf = (date: Date): string => DateTime.fromJSDate(date).toFormat('yyyy-MM-dd');

const countOf = (value: Count): number | null => (value === null || value === '' ? null : Number(value));
