import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { addDays, earliestToday } from '~/core/format/days';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { FormDirective } from '~/core/forms/form-directive';
import { PageComponent } from '~/shell/page/page-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { ToDoList } from '~/models/to-do-list';
import { buildAddressName } from '~/properties/shared/property-names';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { defaultKeys, isPropertyDefault, onlyWorkOf, withWork } from '../default-keys';
import { ListMissingComponent } from '../settings/list-missing-component';
import { listOfPage } from '../settings/list-of-page';
import { ListChange } from '../shared/list-change';
import { ToDosProvider } from '../shared/to-dos-provider';
import { type JobRow, jobRows, usesList } from './job-rows';

/** Puts a checklist on the jobs of the next two weeks, or takes it off them. Parameters: `taskListId`, `addressId`. */
@Component({
  selector: 'app-apply-to-jobs-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    FormDirective,
    ListMissingComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    PlaceholderCardsComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './apply-to-jobs-page.html',
  styles: `
    @use '../lines';

    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    .when {
      flex: none;
      text-align: end;
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class ApplyToJobsPage {
  private readonly params = inject(PageParams);
  private readonly toDos = inject(ToDosProvider);
  private readonly client = inject(ClientService);
  private readonly listChange = inject(ListChange);
  private readonly schedule = inject(ScheduleService);
  private readonly panel = inject(RightSidePanelService);

  protected readonly page = listOfPage();
  private readonly addressId = Number(this.params.get('addressId'));
  private readonly properties = query(() => this.client.properties);
  private readonly applied = query(() => (this.page.id ? this.toDos.getAppliedJobs(this.page.id) : null));
  private readonly days = query(() => {
    const start = earliestToday(this.properties.data());
    return this.schedule.calendar({ start, end: addDays(start, 13), scope: 'jobs' });
  });
  private readonly needed = together(this.page.lists, this.properties, this.days);
  /** Waits for the read of the applied jobs, too, but ignores its failure. */
  protected readonly reads = {
    ...this.needed,
    pending: computed(() => this.needed.pending() || this.applied.pending()),
  };

  protected readonly rows = computed(() => {
    const [list, days, properties] = [this.page.list(), this.days.data(), this.properties.data()];
    if (!list || !days || !properties || (this.applied.pending() && !this.applied.error())) return undefined;
    const applied = new Set(this.applied.data()?.map(({ id }) => id));
    const lists = this.page.lists.data() ?? [];
    return jobRows(days, properties, (job) => applied.has(job.id) || usesList(job, list, lists));
  });
  protected readonly numberJobsToShow = signal(5);
  /** The boxes that the person has pressed, by job. */
  private readonly ticks = signal<Record<number, boolean | undefined>>({});

  protected readonly offersDefault = computed(
    () => !!this.addressId && (this.page.lists.data()?.length ?? 0) >= 3,
  );
  private readonly isStoredDefault = computed(() => {
    const list = this.page.list();
    return !!list && isPropertyDefault(list, this.addressId);
  });
  protected readonly listIsDefault = linkedSignal(this.isStoredDefault);
  protected readonly propertyName = computed(() =>
    withWork(
      buildAddressName(this.properties.data()?.find(({ id }) => id === this.addressId)),
      onlyWorkOf(this.page.list(), defaultKeys.property(this.addressId)),
    ),
  );

  /** Whether the name ends with "Checklist", so that the word must not follow. */
  protected readonly namesItself = ({ title }: ToDoList): boolean => /checklist$/i.test(title.trim());

  protected isTicked(job: JobRow): boolean {
    return this.ticks()[job.id] ?? job.usesList;
  }

  protected tick(job: JobRow, isTicked: boolean): void {
    this.ticks.update((ticks) => ({ ...ticks, [job.id]: isTicked }));
  }

  protected readonly saveChanges = async () => {
    // Reads again first: an unticked job may have got another list meanwhile.
    await Promise.all([this.page.lists, this.days, this.applied].map((read) => read.refetch()));
    // Saves only changed boxes: a job whose box is saved keeps its list when the default changes.
    const changed = (this.rows() ?? []).filter((job) => this.isTicked(job) !== job.usesList);
    const ticked = changed.filter((job) => !job.usesList).map(({ id }) => id);
    const dropped = changed.filter((job) => job.usesList).map(({ id }) => id);
    return this.listChange.guard([...ticked, ...dropped], () => this.save(ticked, dropped));
  };

  private async save(ticked: number[], dropped: number[]): Promise<void> {
    const { addressId } = this;
    if (ticked.length) await this.toDos.assignListToJob(ticked, this.page.id);
    if (dropped.length) await this.toDos.assignListToJob(dropped, null);

    const key = defaultKeys.property(addressId);
    if (this.isStoredDefault() && !this.listIsDefault()) {
      await this.toDos.saveDefaultList(this.page.id, { key, value: false }, addressId);
      const defaultListId = this.page.lists.data()?.[0]?.id;
      return this.panel.replacePage(this.params, 'select-default-list', {
        addressId,
        defaultListId,
        cameFromApplyListToJobs: true,
      });
    }
    if (this.listIsDefault() && !this.isStoredDefault()) {
      await this.toDos.saveDefaultList(this.page.id, { key, value: true }, addressId);
    }
    return this.page.finish();
  }
}
