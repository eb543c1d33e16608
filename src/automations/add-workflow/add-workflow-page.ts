import { Component, computed, inject } from '@angular/core';
import { CONCIERGE_TASK } from '~/concierge/shared/tickets';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { editorPath } from '../shared/workflow-path';
import { WorkflowsProvider } from '../shared/workflows-provider';

const TRIGGER_ICONS: Record<string, { icon: string; color: string } | undefined> = {
  'Guest Reservations': { icon: 'assets/svg/calendar.svg', color: '#ff5b5b' },
  Jobs: { icon: 'assets/svg/briefcase.svg', color: '#9cbfe6' },
  Messages: { icon: 'assets/svg/chatbubbles.svg', color: '#95d6a4' },
  Scheduled: { icon: 'assets/svg/time.svg', color: '#f99188' },
  Issues: { icon: 'assets/svg/warning.svg', color: '#f47544' },
};

/** Offers the three ways to start a custom workflow. Parameter: `numberOfWorkflows`, which it passes on. */
@Component({
  selector: 'app-add-workflow-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    ChoiceCardComponent,
    EmptyListComponent,
    ImageComponent,
    PageComponent,
    SearchInputComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './add-workflow-page.html',
  styleUrl: './add-workflow-page.scss',
})
export class AddWorkflowPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);

  private readonly recommended = inject(WorkflowsProvider)
    .getRecommendedWorkflows()
    .map(({ description, trigger: { category } }, index) => ({
      index,
      description,
      category,
      look: TRIGGER_ICONS[category],
    }));

  protected readonly search = computed(() => this.params.get<string>('search') ?? '');
  protected readonly found = computed(() => {
    const search = this.search().toLowerCase();
    return this.recommended.filter(({ description, category }) =>
      [description, category].some((text) => translate(text).toLowerCase().includes(search)),
    );
  });

  protected filterWorkflows(search: string): void {
    this.params.set({ search });
  }

  protected goToAddConciergeTask(): Promise<void> {
    return this.panel.navigateTo('contact-concierge', {
      title: 'Add Automation',
      type: CONCIERGE_TASK,
      isWorkflow: true,
    });
  }

  protected goToEditor(recommendedWorkflowIndex?: number): Promise<void> {
    const numberOfWorkflows = this.params.get('numberOfWorkflows');
    return this.panel.navigateTo(editorPath('new'), { numberOfWorkflows, recommendedWorkflowIndex });
  }
}
