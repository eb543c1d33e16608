import { Component, inject, input, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { errorMessage } from '~/core/http/api-error';
import { TopLayerDirective } from '~/core/loading/top-layer-directive';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import type { ChecklistTemplate } from '../checklist-template';
import { LastOpenList } from '../last-open-list';
import { ListFiller } from '../list-filler';

/** A press on a template makes a checklist from it. */
@Component({
  selector: 'app-template-cards',
  imports: [
    CardButtonComponent,
    CardComponent,
    ImageComponent,
    LoaderComponent,
    TextComponent,
    TopLayerDirective,
    TranslatePipe,
  ],
  template: `
    <div class="cards" [inert]="isCreating()">
      @for (template of templates(); track template.id) {
        <vesk-card class="card-button-only">
          <vesk-card-button (action)="selectTemplate(template)">
            <span class="template">
              <vesk-image class="no-margin" width="22" src="assets/svg/document-text-outline.svg" />
              <vesk-text [header]="template.name" />
              <vesk-text [secondaryBody]="template.description" />
            </span>
          </vesk-card-button>
        </vesk-card>
      }
    </div>
    @if (isCreating()) {
      <div class="creating" appTopLayer>
        <p role="status"><vesk-loader />{{ 'Creating checklist...' | translate }}</p>
      </div>
    }
  `,
  styleUrl: './template-cards-component.scss',
})
export class TemplateCardsComponent {
  private readonly filler = inject(ListFiller);
  private readonly lastOpen = inject(LastOpenList);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly client = inject(ClientService);
  private readonly util = inject(UtilService);

  readonly templates = input.required<readonly ChecklistTemplate[]>();
  /** Opens the next page once the list is complete. */
  readonly finish = input.required<(listId: number) => Promise<void>>();

  protected readonly isCreating = signal(false);

  protected async selectTemplate(template: ChecklistTemplate): Promise<void> {
    if (this.isCreating()) return;
    this.isCreating.set(true);
    try {
      const addressId = this.client.getSelectedAddressId(await this.client.getAddresses());
      const listId = await this.filler.fromTemplate(template, addressId ?? 0);
      this.lastOpen.remember(listId);
      await this.onboarding.markGoalAsCompleted('toDos');
      await this.finish()(listId);
    } catch (error) {
      this.util.showError(errorMessage(error), 10_000);
    } finally {
      this.isCreating.set(false);
    }
  }
}
