/** What a pro is offered at once, for a frequency and a way of billing. Neither choice is stored. */
@Component({
  selector: 'app-instant-prices',
  imports: [],
  templateUrl: './instant-prices-component.html',
  styleUrl: './find-new-pro.scss',
})
export class InstantPricesComponent {
  readonly services = input.required<readonly NoTeamAddressService[]>();
  readonly canEdit = input(false);
  readonly edit = output();

  protected readonly frequencies = choices<Frequency>(
    ['every_week', 'Recurring'],
    ['once', 'One Time'],
    ['same_day_cleaning', 'Same Day'],
  );
  protected readonly chargeTypes = choices<ChargeType>(['charge_before', 'Charge Before'], ['charge_after', 'Charge After']);
  protected readonly frequency = signal<Frequency>('every_week');
  protected readonly chargeType = signal<ChargeType>('charge_before');

  protected readonly prices = computed(() =>
    this.services().map((service) => ({ service, cents: getPrice(service, this.frequency(), this.chargeType()) })),
  );
}
