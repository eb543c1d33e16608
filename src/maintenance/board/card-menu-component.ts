import { Component, computed, inject, input, model, type Signal } from '@angular/core';
import { BookService } from '~/booking/shared/book-service';
import { query } from '~/core/data/query';
import { isoDay } from '~/core/format/days';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { IssueReport } from '~/models/issue-report';
import { AddressesService } from '~/properties/shared/addresses-service';
import { buildAddressName } from '~/properties/shared/property-names';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { PopoverComponent } from '~/ui-kit/layout/popover/popover-component';
import { listedJob } from '../card/card-texts';
import type { CardMenu } from '../card/task-suggestion-card-component';
import { type JobEntry, jobMenuEntries, type LinkEntry } from '../links/link-entries';
import { LinkMenuComponent } from '../links/link-menu-component';
import { TaskLinks } from '../links/task-links';
import { URGENCIES } from '../shared/task-words';
import { BoardTasks } from './board-tasks';

/** The menu that hangs on a mark of a card: people, jobs, urgency or property. */
@Component({
  selector: 'app-card-menu',
  imports: [ImageComponent, LinkMenuComponent, PopoverComponent, TranslatePipe],
  templateUrl: './card-menu-component.html',
})
export class CardMenuComponent {
  private readonly schedule = inject(ScheduleService);
  private readonly addresses = inject(AddressesService);
  private readonly bookService = inject(BookService);
  private readonly links = inject(TaskLinks);
  protected readonly board = inject(BoardTasks);

  readonly task = input.required<IssueReport>();
  readonly menu = input.required<CardMenu>();
  readonly allUsers = input.required<readonly LinkEntry[]>();
  /** Read only for the menu of jobs: while the property changes, the old property's jobs are still linked. */
  readonly onceLinkedJobs = input.required<Signal<readonly JobEntry[]>>();
  readonly isOpen = model(false);

  protected readonly urgencies = URGENCIES;
  protected readonly propertyName = buildAddressName;
  private readonly property = computed(() =>
    this.board.addressesIndexedById().get(this.task().address_id ?? NaN),
  );
  protected readonly jobs = query(() => {
    const { address_id } = this.task();
    return address_id && this.isOpen() && this.menu().kind === 'jobs' ? this.schedule.jobs(address_id) : null;
  });
  protected readonly allJobs = computed(() => {
    if (this.jobs.pending()) return [];
    const listed = this.jobs.data()?.map(listedJob) ?? [];
    return jobMenuEntries(listed, this.onceLinkedJobs()(), isoDay(0, this.property()?.timezone));
  });

  protected readonly isPersonBusy = ({ id }: LinkEntry) =>
    this.links.isBusy(this.task().id, 'CustomerMember', id);
  protected readonly isJobBusy = ({ id }: LinkEntry) => this.links.isBusy(this.task().id, 'Booking', id);

  protected checkOrUncheckPerson(person: LinkEntry): void {
    this.isOpen.set(false);
    void this.links.toggle(this.task().id, 'CustomerMember', person);
  }

  protected checkOrUncheckJob(job: LinkEntry): void {
    void this.links.toggle(this.task().id, 'Booking', job);
  }

  protected async goToJob(job: JobEntry): Promise<void> {
    const { address_id } = this.task();
    if (address_id) await this.links.goToJob(job, address_id);
  }

  protected async goToAddJob(): Promise<void> {
    const property = this.property();
    if (property) this.addresses.setCurrentAddress(property);
    await this.bookService.goToBookJob({ bookingType: 'add_job' });
  }
}
