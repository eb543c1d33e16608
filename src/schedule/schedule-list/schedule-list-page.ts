import { Component, computed, inject, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { environment } from '~/core/environment/environment';
import { errorMessage } from '~/core/http/api-error';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageFinder } from '~/core/navigation/page-finder';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import { PastJobsService } from '~/job-history/shared/past-jobs-service';
import { NoPropertiesComponent } from '~/properties/shared/no-properties-component';
import { buildAddressName, parseAddressList } from '~/properties/shared/property-names';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { FabButtonComponent } from '~/ui-kit/layout/fab/fab-button-component';
import { FabComponent } from '~/ui-kit/layout/fab/fab-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { CardNoticeComponent } from '../cards/card-notice-component';
import { CardLineComponent } from '../shared/cards/card-line-component';
import { OutsideLinkComponent } from '../shared/outside-link-component';
import { planTitle } from '../shared/back-end-texts';
import { ProRequestCardComponent } from '../shared/pro-request/pro-request-card-component';
import { ScheduleService } from '../shared/schedule-service';
import { WayToSchedule } from '../shared/way-to-schedule';
import { AccountAlertsComponent } from './account-alerts-component';
import { CardActions } from './card-actions';
import { listSections } from './card-facts';
import { JobCardsComponent } from './job-cards-component';
import { ShownProperty } from './shown-property';
import { WhyVeskComponent } from './why-vesk-component';

const ADD_PROPERTY = 0;

/** A property's plans, requests, jobs and stays as cards. Parameter: `addressId`, by default the current property. */
@Component({
  selector: 'app-schedule-list-page',
  imports: [
    AccountAlertsComponent,
    BottomNavComponent,
    ButtonComponent,
    CardButtonComponent,
    CardComponent,
    CardLineComponent,
    CardNoticeComponent,
    ErrorMessageComponent,
    FabButtonComponent,
    FabComponent,
    FilterComponent,
    ImageComponent,
    JobCardsComponent,
    LoadErrorComponent,
    NoPropertiesComponent,
    OutsideLinkComponent,
    ProRequestCardComponent,
    ScrollWrapperComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    WhyVeskComponent,
    WrapperComponent,
  ],
  providers: [ShownProperty, CardActions],
  templateUrl: './schedule-list-page.html',
  styleUrls: ['../cards/cards.scss', './schedule-list-page.scss'],
})
export class ScheduleListPage {
  private readonly schedule = inject(ScheduleService);
  private readonly pastJobs = inject(PastJobsService);
  private readonly viewer = inject(Viewer);
  private readonly windowService = inject(WindowService);
  private readonly panel = inject(RightSidePanelService);
  private readonly pages = inject(PageFinder);
  protected readonly shown = inject(ShownProperty);
  protected readonly actions = inject(CardActions);
  protected readonly inPanel = inject(IN_PANEL);
  /** Whether the page belongs to the schedule of all properties instead of being a tab. */
  protected readonly shouldShowAllToDosPage = inject(WayToSchedule).shouldShowAllToDosPage;
  protected readonly hasWebSite = !!environment.web_site;

  protected readonly cards = query(() => (this.shown.id() ? this.schedule.cards(this.shown.id()) : null));
  private readonly history = query(() =>
    this.viewer.isRental() ? this.pastJobs.cleaningsHistoryPage(1, 1) : null,
  );
  /** Does not wait for the history, but "Try Again" reads the history, too. */
  protected readonly reads = {
    ...together(this.shown.properties, this.cards),
    refetch: () => together(this.shown.properties, this.cards, this.history).refetch(),
  };

  /** The property's name for the title, if no selector shows it. */
  protected readonly titleName = computed(() =>
    this.inPanel() || this.shouldShowAllToDosPage ? buildAddressName(this.shown.property()) : '',
  );
  protected readonly addressFilter = computed(() =>
    parseAddressList(this.shown.properties.data() ?? [], this.pages.offers('add-property')),
  );
  protected readonly hasSelector = computed(
    () => !this.windowService.isDesktopRes && !this.shouldShowAllToDosPage && !!this.shown.id(),
  );
  protected readonly planTitle = planTitle;
  protected readonly plans = computed(() => this.shown.property()?.plans ?? []);
  protected readonly sections = computed(() => listSections(this.cards.data() ?? [], this.plans()));
  /** For hosts who have never had a job. */
  protected readonly showContactConcierge = computed(() => this.history.data()?.rows.length === 0);
  protected readonly errorMessage = computed(() => {
    // Leaves a failure of the first read to another part of the page.
    const failure = this.cards.data() && (this.cards.error() ?? this.history.error());
    return this.shown.errorMessage() || (failure ? errorMessage(failure) : '');
  });
  protected readonly contentHeight = signal<number | null>(null);

  protected readonly bookJob = () => this.actions.bookJob('add_job');
  protected readonly clearError = () => this.shown.errorMessage.set('');

  protected async changeAddress(id: number, selector: FilterComponent): Promise<void> {
    if (id !== ADD_PROPERTY) return this.shown.show(id);
    selector.value = this.shown.id();
    await this.panel.navigateTo('add-property');
  }

  protected goToPlansPage(): Promise<void> {
    return this.panel.navigateTo('plans', { address: { id: this.shown.id() } });
  }
}
