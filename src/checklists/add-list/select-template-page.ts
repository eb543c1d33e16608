import { Component, computed, inject, signal } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { GOALS_PAGE } from '~/onboarding/shared/steps/step-host';
import { NeedsPropertyComponent } from '~/properties/shared/needs-property-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CHECKLIST_TEMPLATES } from './checklist-templates';
import { TemplateCardsComponent } from './template-cards-component';

/** The step of getting started that makes the first checklist from a template. */
@Component({
  selector: 'app-select-template-page',
  imports: [
    NeedsPropertyComponent,
    PageComponent,
    SearchInputComponent,
    TemplateCardsComponent,
    TextComponent,
  ],
  template: `
    <app-page title="Select Template" canGoBack>
      <app-needs-property text="Please add your properties before setting up checklists.">
        <div class="fields">
          <vesk-search-input
            placeholder="Search templates"
            icon="assets/svg/search-outline.svg"
            [delay]="200"
            (valueChange)="search.set($event)"
          />
          @if (!templates().length) {
            <vesk-text class="text-center" helper="No templates found matching your search." />
          }
          <app-template-cards [templates]="templates()" [finish]="finish" />
        </div>
      </app-needs-property>
    </app-page>
  `,
})
export class SelectTemplatePage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);

  protected readonly search = signal('');
  protected readonly templates = computed(() => {
    const wanted = this.search().toLowerCase();
    // Searches the translations, too: the cards show them.
    return CHECKLIST_TEMPLATES.filter(({ name, description }) =>
      [name, description, translate(name), translate(description)].some((text) =>
        text.toLowerCase().includes(wanted),
      ),
    );
  });

  protected readonly finish = () => this.panel.returnTo(this.params, GOALS_PAGE);
}
