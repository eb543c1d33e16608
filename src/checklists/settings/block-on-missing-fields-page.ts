import { Component, computed, inject, linkedSignal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ToDosProvider } from '../shared/to-dos-provider';
import { ListMissingComponent } from './list-missing-component';
import { listOfPage } from './list-of-page';
import { RequiredFieldsComponent } from './required-fields-component';

/** Sets whether a list requires its custom fields. Parameters: `taskListId`, `addressId`, `finishPage`. */
@Component({
  selector: 'app-block-on-missing-fields-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    ListMissingComponent,
    PageComponent,
    RequiredFieldsComponent,
    TextComponent,
  ],
  template: `
    <app-page title="Custom Field Requirements" canGoBack>
      @if (page.list(); as list) {
        <form class="fields" [veskForm]="submission">
          <vesk-text class="text-center" [header]="list.title" [translate]="false" />
          <vesk-card><app-required-fields [(isOn)]="demandsFields" /></vesk-card>
          <vesk-button class="primary" text="Save Settings" [action]="save" />
          <vesk-error-message [text]="submission.error()" />
        </form>
      } @else {
        <app-list-missing [of]="page" />
      }
    </app-page>
  `,
})
export class BlockOnMissingFieldsPage {
  private readonly toDos = inject(ToDosProvider);

  protected readonly page = listOfPage();
  private readonly stored = computed(() => !!this.page.list()?.block_complete_on_missing_fields);
  protected readonly demandsFields = linkedSignal(this.stored);
  protected readonly submission = new Submission(new FormGroup({}));

  protected readonly save = this.submission.action(async () => {
    await this.toDos.saveBlockCompleteOnMissingFields(this.page.id, this.demandsFields());
    await this.page.finish();
  });
}
