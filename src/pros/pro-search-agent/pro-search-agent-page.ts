/** The index of the account's priority lists. Parameter: `backPage`. */
@Component({
  selector: 'app-pro-search-agent-page',
  imports: [],
  templateUrl: './pro-search-agent-page.html',
  styleUrls: ['../card-list.scss', './pro-search-agent-page.scss'],
})
export class ProSearchAgentPage {
  private readonly client = inject(ClientService);
  private readonly pros = inject(ProsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly window = inject(WindowService);
  private readonly inPanel = inject(IN_PANEL);

  protected readonly backPage = this.params.get<string>('backPage') ?? 'more';
  protected readonly isWide = computed(() => this.window.isDesktopRes && !this.inPanel());
  protected readonly propertyIds = signal<readonly number[]>([]);

  private readonly properties = query(() => this.client.properties);
  private readonly priorities = query(() => {
    const all = this.properties.data()?.map(({ id }) => id);
    const chosen = this.isWide() ? this.propertyIds() : [];
    return all ? this.pros.addressHomekeeperPriorities(chosen.length ? chosen : all) : null;
  });
  protected readonly reads = together(this.properties, this.priorities);

  protected readonly rows = computed(() => {
    const [priorities, properties] = [this.priorities.data(), this.properties.data()];
    return priorities && properties && listRows(priorities, properties);
  });
  protected readonly columns = ['Properties', 'Service', 'Actions', 'last-column'];
  protected readonly cards = rowsInSight(
    computed(() => (this.isWide() ? [] : (this.rows() ?? []))),
    { wide: 100, narrow: 110 },
  );

  protected goToWorkflow({ list }: ListRow): void {
    void this.panel.navigateTo('job-request-workflows', list);
  }
}
