import { Component, computed, inject, input, output } from '@angular/core';
import type { Query } from '~/core/data/query';
import { environment } from '~/core/environment/environment';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageLocation } from '~/core/navigation/page-location';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { JobDetail } from '~/models/job-detail';
import { ScheduleWrites } from '~/schedule/shared/schedule-writes';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';

/** The header and columns of a past job's page. Content with the attribute `side` stands in the side column. */
@Component({
  selector: 'app-past-job-frame',
  imports: [
    LoadErrorComponent,
    PageHeaderComponent,
    ScrollWrapperComponent,
    SmallButtonComponent,
    TextComponent,
    WrapperComponent,
  ],
  templateUrl: './past-job-frame-component.html',
  styleUrl: './past-job-frame-component.scss',
})
export class PastJobFrameComponent {
  private readonly location = inject(PageLocation);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);
  private readonly window = inject(WindowService);
  private readonly writes = inject(ScheduleWrites);

  readonly detail = input.required<Query<JobDetail>>();
  readonly printPdf = output();

  protected readonly inPanel = inject(IN_PANEL);
  /** Whether there is room for the side column. */
  readonly isWide = computed(() => this.window.isDesktopRes && !this.inPanel());

  protected backPage(): string {
    return this.params.get<string>('backPage') ?? this.location.behind.at(-1) ?? 'past-jobs';
  }

  protected async copyPublicLink({ booking }: JobDetail): Promise<void> {
    const link = this.writes
      .createJobLink({ link_origin_id: booking.id, link_origin_key: 'booking' })
      .then(({ uuid }) => `${environment.api_url}past-shared-job/${uuid}`);
    try {
      await this.util.copyToClipBoard(link);
    } catch {
      this.util.showError('Error building job link. Please try again.');
    }
  }
}
