import { Component, computed, effect, inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { query } from '~/core/data/query';
import { SaveQueue } from '~/core/data/save-queue';
import { together } from '~/core/data/together';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { PageComponent } from '~/shell/page/page-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { MarkdownComponent } from '~/ui-kit/layout/markdown/markdown-component';
import { important, isVideoToDo } from '../card-items';
import { PhotoSlidesComponent } from '../cards/photo-slides-component';
import { getVideoInspectionSettings } from '../remote-inspection';
import { requireIds } from '../require-ids';
import { ListChange } from '../shared/list-change';
import { NO_LIST, getAllToDoListItems } from '../shared/list-choices';
import { ToDosProvider } from '../shared/to-dos-provider';

/** Chooses the checklist of one job, and shows what the pro will see. Parameters: `jobId`, `categoryImage`. */
@Component({
  selector: 'app-apply-to-job-page',
  imports: [
    CardComponent,
    DividerComponent,
    ImageComponent,
    LoadErrorComponent,
    MarkdownComponent,
    PageComponent,
    ParseDateTimePipe,
    PhotoSlidesComponent,
    SelectComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './apply-to-job-page.html',
  styleUrl: '../_lines.scss',
})
export class ApplyToJobPage {
  private readonly params = inject(PageParams);
  private readonly toDos = inject(ToDosProvider);
  private readonly listChange = inject(ListChange);
  private readonly schedule = inject(ScheduleService);

  private readonly jobId = requireIds('jobId') ? Number(this.params.get('jobId')) : 0;
  protected readonly categoryImage = this.params.get<string>('categoryImage');
  protected readonly important = important;
  protected readonly isVideoToDo = isVideoToDo;

  protected readonly job = query(() => (this.jobId ? this.schedule.jobDetail(this.jobId) : null));
  protected readonly booking = query(() => {
    const id = this.job.data()?.booking.id;
    return id ? this.schedule.booking(id) : null;
  });
  protected readonly lists = query(() => this.toDos.allLists);
  protected readonly reads = together(this.job, this.booking, this.lists);

  protected readonly serviceName = computed(() => {
    const detail = this.job.data();
    return serviceTitle(
      detail?.job.service_type_details?.name ?? detail?.booking.bookable_service?.name ?? '',
    );
  });
  protected readonly choices = computed(() =>
    getAllToDoListItems(this.lists.data() ?? [], "Don't Use Checklists"),
  );

  /** The list chosen here, and the last choice that was saved. */
  private readonly chosenId = signal<number | null>(null);
  private savedId: number | null = null;
  protected readonly list = computed(() => {
    const stored = this.booking.data()?.booking.task_list;
    const listId = this.chosenId() ?? (stored?.title ? stored.id : NO_LIST);
    return this.lists.data()?.find(({ id }) => id === listId);
  });
  protected readonly choice = new FormControl(NO_LIST, { nonNullable: true });

  protected readonly cards = query(() => {
    const list = this.list();
    return list ? this.toDos.getListDetail(list.id) : null;
  });
  /** The videos that the page announces: none if pros take videos only after the job. */
  protected readonly inspection = computed(() => {
    const videos = getVideoInspectionSettings(this.cards.data() ?? []);
    return videos === 'After Videos' ? null : videos;
  });

  protected readonly saves = new SaveQueue(
    async (listId: number) => {
      await this.toDos.assignListToJob([this.jobId], listId || null);
      this.savedId = listId;
    },
    0,
    () => this.chosenId.set(this.savedId),
  );

  constructor() {
    effect(() => this.choice.setValue(this.list()?.id ?? NO_LIST));
  }

  protected readonly choose = pressAction(() => {
    const { value } = this.choice;
    return this.listChange.guard(
      [this.jobId],
      async () => {
        this.chosenId.set(value);
        this.saves.push(value);
      },
      () => this.choice.setValue(this.list()?.id ?? NO_LIST),
    );
  });
}
