import { Component, computed, inject, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { WindowService } from '~/core/window/window-service';
import { NeedsPropertyComponent } from '~/properties/shared/needs-property-component';
import { PropertyFilterComponent } from '~/properties/shared/property-filter-component';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import { TagComponent } from '~/ui-kit/layout/tag/tag-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { ProsService } from '../shared/pros-service';
import { type ListRow, listRows } from './list-rows';

/** Lists the account's priority lists. Parameter: `backPage`. */
@Component({
  selector: 'app-pro-search-agent-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    ImageComponent,
    LoadErrorComponent,
    NeedsPropertyComponent,
    PageHeaderComponent,
    PropertyFilterComponent,
    ScrollWrapperComponent,
    TableComponent,
    TagComponent,
    TextComponent,
    WrapperComponent,
  ],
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
