import { Component, computed, effect, inject, untracked } from '@angular/core';
import { BookingService } from '~/booking/shared/booking-service';
import { query } from '~/core/data/query';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CurrentAddressService } from '~/core/window/current-address-service';
import { JobMapComponent } from '~/job-history/shared/job-map-component';
import type { BookingDetails } from '~/models/booking-details';
import { hasPrivatePro } from '~/pros/shared/pro-filters';
import { ProsService } from '~/pros/shared/pros-service';
import { bookedLines } from '~/schedule/shared/back-end-texts';
import { isPastProgress, jobPath } from '~/schedule/shared/job-path';
import { ReplacedJobs } from '~/schedule/shared/replaced-jobs';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { OngoingChecklistComponent } from '../checklist/ongoing-checklist-component';
import { pageBooking, pathOf } from '../page-booking';
import { ProSearchComponent } from '../pro-search/pro-search-component';
import { PendingDisputeComponent } from '../shared/disputes/pending-dispute-component';
import { IssueAlertsComponent } from './issue-alerts-component';
import { issueOf, proEntries } from './job-facts';
import { JobFormPopupComponent } from './job-form-popup-component';
import { JobInstructionsComponent } from './job-instructions-component';
import { JobPageActions } from './job-page-actions';
import { JobProCardComponent } from './job-pro-card-component';
import { ServiceCardComponent } from './service-card-component';

const MENU = [
  { label: 'Reschedule / Skip', action: 'goToRescheduleSkipPage', path: 'reschedule-cancel' },
  { label: 'Mark Job as Complete', action: 'goToMarkJobComplete', path: 'mark-job-complete' },
  { label: 'Share Job', action: 'goToShareJobPage', path: 'share-job' },
] as const;

/**
 * Shows a job that is still to come or under way. Once the job is over, opens its page in the job history. Parameters:
 * `bookingId` or `jobId`; `addressId`, which becomes the current property; `backPage`.
 */
@Component({
  selector: 'app-job-page',
  imports: [
    IssueAlertsComponent,
    JobFormPopupComponent,
    JobInstructionsComponent,
    JobMapComponent,
    JobProCardComponent,
    LoadErrorComponent,
    OngoingChecklistComponent,
    PendingDisputeComponent,
    PlaceholderCardsComponent,
    ProSearchComponent,
    ScrollWrapperComponent,
    ServiceCardComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  providers: [JobPageActions],
  templateUrl: './job-page.html',
  styleUrl: './job-page.scss',
})
export class JobPage {
  private readonly params = inject(PageParams);
  private readonly pages = inject(PageFinder);
  private readonly panel = inject(RightSidePanelService);
  private readonly actions = inject(JobPageActions);
  private readonly schedule = inject(ScheduleService);
  private readonly prosService = inject(ProsService);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly bookings = inject(BookingService);
  private readonly replacedJobs = inject(ReplacedJobs);

  protected readonly booking = pageBooking();
  private readonly allPros = query(() => this.prosService.all);
  private readonly jobEvents = query(() => {
    const details = this.booking.data();
    return details ? this.schedule.jobEvents(details.booking.id) : null;
  });

  protected readonly issueOf = issueOf;
  protected readonly pathOf = pathOf;
  protected readonly hasPrivatePro = computed(() => hasPrivatePro(this.allPros.data() ?? []));
  protected readonly pros = computed(() => {
    const details = this.booking.data();
    return details ? proEntries(details) : [];
  });
  protected readonly proJobIds = computed(() =>
    this.pros().map(({ pro }) => pro.id && pro.homekeeper_job_id),
  );
  protected readonly history = computed(() => bookedLines(this.jobEvents.data()));
  protected readonly backPage = computed(() => {
    const named = this.params.get('backPage');
    return typeof named === 'string' && this.pages.find(named) ? named : this.wayToSchedule.path();
  });
  protected readonly jobDropdownMenu = computed(() => {
    const job = this.booking.data()?.booking.current_job;
    return MENU.filter(({ action }) => job && (action !== 'goToMarkJobComplete' || job.is_private));
  });

  constructor() {
    const currentAddress = inject(CurrentAddressService);
    // The job's own property, because `addressId` may be wrong.
    const property = computed(() => this.booking.data()?.booking.address_id);
    const isNamed = Boolean(this.params.get('addressId'));
    effect(() => {
      const id = property();
      if (id && isNamed) untracked(() => (currentAddress.addressId = id));
    });
    effect(() => {
      // Runs again when the panel closes: while it is open over this full page, the page can't be replaced.
      this.panel.isOpen();
      const details = this.booking.data();
      // The page stays while one of its actions runs: skipping the job opens the next page itself.
      if (!details || !isOver(details) || this.actions.isAsking()) return;
      untracked(() => void this.showOutcome(details.booking));
    });
  }

  protected choose(chosen: string): void {
    const details = this.booking.data();
    const entry = MENU.find(({ action }) => action === chosen);
    if (details && entry) void this.actions[entry.action](details);
  }

  /** Shows the job that has replaced this one, or else the result of this one. */
  private async showOutcome({
    id,
    successor_id,
    current_job: job,
  }: BookingDetails['booking']): Promise<void> {
    const past = jobPath({ id: job.id, addressId: job.address_id, isPrivate: job.is_private, isPast: true });
    const successorId = successor_id ?? this.replacedJobs.currentId(id);
    const isReplaced = successorId !== undefined && successorId !== id;
    const path = isReplaced
      ? await this.bookings.getBookingPath(successorId).then(
          (successor) => successor.path,
          () => past,
        )
      : past;
    await this.panel.replacePage(this.params, path, { backPage: this.backPage() });
  }
}

/** At a deleted property, a job is over unless its pro is there already. */
function isOver({ address, booking }: BookingDetails): boolean {
  const { job_progress } = booking.current_job;
  const isUnderWay = job_progress === 'in_progress' || job_progress === 'having_issues';
  return isPastProgress(job_progress) || (address.state === 'deleted' && !isUnderWay);
}
