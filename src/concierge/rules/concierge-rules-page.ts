import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { ConciergeApiService } from '../shared/concierge-api-service';

const SHORTEST_SEARCH = 2;

/** The account's standing instructions for the concierge. Parameter: `title`. */
@Component({
  selector: 'app-concierge-rules-page',
  imports: [
    AlertComponent,
    CardComponent,
    LoadErrorComponent,
    PageComponent,
    SearchInputComponent,
    SmallButtonComponent,
    TextComponent,
  ],
  templateUrl: './concierge-rules-page.html',
  styleUrl: './concierge-rules-page.scss',
})
export class ConciergeRulesPage {
  protected readonly viewer = inject(Viewer);
  private readonly params = inject(PageParams);
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly panel = inject(RightSidePanelService);

  protected readonly title = computed(() => this.params.get<string>('title') ?? 'Concierge Rules');
  // Keeps the search for people who come back from a rule.
  protected readonly search = computed(() => this.params.get<string>('search') ?? '');
  protected readonly rules = query(() => this.conciergeApi.getRules());
  protected readonly shownRules = computed(() => {
    const wanted = this.search().length < SHORTEST_SEARCH ? '' : this.search().toLowerCase();
    return this.rules.data()?.filter(({ description }) => description.toLowerCase().includes(wanted));
  });

  protected updateSearch(search: string): void {
    this.params.set({ search });
  }

  protected goToAddRulePage(): Promise<void> {
    return this.panel.navigateTo('concierge-rule');
  }

  protected goToEditRulePage(ruleId: number): Promise<void> {
    return this.panel.navigateTo('concierge-rule', { ruleId });
  }
}
