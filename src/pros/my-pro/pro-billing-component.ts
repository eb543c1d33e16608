/** With so many pending bills, the card also leads to all of them. */
const MANY_BILLS = 10;

/** The cards of a pro's page that are about money: balance and bills of a private pro, and proposals. */
@Component({
  selector: 'app-pro-billing',
  imports: [],
  templateUrl: './pro-billing-component.html',
  styleUrl: './my-pro.scss',
})
export class ProBillingComponent {
  private readonly pros = inject(ProsService);
  private readonly invoices = inject(InvoicesService);
  private readonly proposalsService = inject(ProposalsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  protected readonly pages = inject(PageFinder);
  protected readonly viewer = inject(Viewer);

  readonly pro = input.required<ProDetail>();
  readonly addressId = input<number>();

  protected readonly balance = this.ofTeam((teamId) => this.pros.creditBalance(teamId, this.addressId()));
  protected readonly bills = this.ofTeam((teamId) => this.invoices.getInvoices({ teamId, status: 'pending' }));
  protected readonly proposals = this.ofTeam((teamId) => this.proposalsService.getProposalsByTeam(teamId));
  protected readonly pendingProposals = computed(() =>
    this.pro().is_private ? this.proposals.data()?.filter(({ status }) => status === 'pending') : [],
  );
  protected readonly manyBills = MANY_BILLS;

  /** Unknown until the bills are: a payment must not pass over open ones. */
  protected readonly paymentPath = computed(() => {
    const bills = this.bills.data();
    return bills && (bills.length ? 'send-payment-or-pay-invoice' : 'send-payment');
  });

  protected billPath({ id, full_paid }: Invoice): string {
    return `${full_paid ? 'paid-bill' : 'pending-bill'}/${id}`;
  }

  protected goToSendPayment(path: string): void {
    this.open(path, { addressId: this.addressId() });
  }

  protected goToProBillingHistoryPage(): void {
    const { first_name, last_name } = this.pro().homekeeper;
    this.open('billing-history', { proName: `${first_name} ${last_name}`.trim(), cameFromMyProPage: true });
  }

  protected goToInvoicePage(bill: Invoice): void {
    const successRoute = `my-pro/${this.pro().homekeeper.id}`;
    this.open(this.billPath(bill), { invoiceId: bill.id, hasAccount: true, successRoute });
  }

  protected goToBillsPage(): void {
    void this.navCtrl.navigateRoot('bills');
  }

  protected goToProposalPage(uuid: string): void {
    void this.panel.navigateTo(`proposal/${uuid}`);
  }

  private open(path: string, values: PageValues): void {
    const { homekeeper, team } = this.pro();
    void this.panel.navigateTo(path, { proId: homekeeper.id, proTeamId: team.id, ...values });
  }

  /** Only a private pro is paid directly. */
  private ofTeam<T>(source: (teamId: number) => QuerySource<T>): Query<T> {
    return query(() => (this.pro().is_private ? source(this.pro().team.id) : null));
  }
}
