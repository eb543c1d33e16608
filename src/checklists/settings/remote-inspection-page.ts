import { Component, computed, effect, inject, untracked } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { QueryClient } from '~/core/data/query-client';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { pressAction } from '~/core/util/press-action';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { hasToDos } from '../card-items';
import { ToDosProvider } from '../shared/to-dos-provider';
import { InspectionFieldsComponent } from './inspection-fields-component';
import { InspectionForm } from './inspection-form';
import { ListMissingComponent } from './list-missing-component';
import { listOfPage } from './list-of-page';

/** Sets whether pros take photos or videos on a list's jobs. Parameters: `taskListId`, `addressId`, `finishPage`. */
@Component({
  selector: 'app-remote-inspection-page',
  imports: [
    ButtonComponent,
    CardComponent,
    FormDirective,
    InspectionFieldsComponent,
    ListMissingComponent,
    PageComponent,
    TextComponent,
  ],
  template: `
    <app-page title="Remote Inspection" canGoBack>
      @if (page.list(); as list) {
        <form class="fields" [veskForm]="submission">
          <vesk-text class="text-center" [header]="list.title" [translate]="false" />
          <vesk-card><app-inspection-fields [inspection]="inspection" /></vesk-card>
          <vesk-button class="primary" text="Save Settings" [action]="save" />
        </form>
      } @else {
        <app-list-missing [of]="page" />
      }
    </app-page>
  `,
})
export class RemoteInspectionPage {
  private readonly toDos = inject(ToDosProvider);
  private readonly queries = inject(QueryClient);

  protected readonly page = listOfPage();
  private readonly stored = computed(() => this.page.list()?.before_after_photos_state ?? null);
  protected readonly inspection = new InspectionForm();
  protected readonly submission = new Submission(new FormGroup({}));

  constructor() {
    effect(() => {
      const state = this.stored();
      untracked(() => this.inspection.fill(state));
    });
  }

  protected readonly save = pressAction(async () => {
    const cards = this.toDos.getListDetail(this.page.id);
    if (this.inspection.isOn() && !hasToDos(await this.queries.fetch(cards))) {
      throw new Error(
        'Please add at least one checklist item to this list before turning on remote inspection.',
      );
    }
    const state = this.submission.check() && this.inspection.state();
    if (!state) return;
    await this.toDos.updateListBeforeAfterPhotos(this.page.id, state);
    await this.page.finish();
  });
}
