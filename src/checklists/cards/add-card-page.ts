import { Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { Steps } from '~/core/data/steps';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageComponent } from '~/shell/page/page-component';
import { AutoCompleteComponent } from '~/ui-kit/elements/auto-complete/auto-complete-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CARD_NAME_OPTIONS } from '../card-name-options';
import { titleControl } from '../settings/title-control';
import { ToDosProvider } from '../shared/to-dos-provider';
import { cardOfPage } from './card-of-page';

/** Adds a card to a checklist. Parameters: `taskListId`, `addressId`. */
@Component({
  selector: 'app-add-card-page',
  imports: [
    AutoCompleteComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    PageComponent,
    TextComponent,
  ],
  template: `
    <app-page title="Add Card" canGoBack>
      <form class="fields" [veskForm]="submission">
        <vesk-error-message [text]="submission.error()" />
        <vesk-text class="text-center" body="Use cards to group checklist items together for your pro." />
        <vesk-card>
          <vesk-auto-complete
            label="Card Name"
            icon="assets/svg/information-circle.svg"
            errorMessage="Please enter the name of the card."
            isToSearchBetweenOptions
            showOnFocus
            showsValue
            [minSearchLength]="1"
            [options]="suggestions"
            [form]="name"
          />
        </vesk-card>
        <vesk-button class="primary" text="Add Card" [action]="addCard" />
      </form>
    </app-page>
  `,
})
export class AddCardPage {
  private readonly toDos = inject(ToDosProvider);
  private readonly page = cardOfPage('taskListId');
  private readonly steps = new Steps();

  protected readonly suggestions = CARD_NAME_OPTIONS;
  protected readonly name = titleControl();
  protected readonly submission = new Submission(new FormGroup({ name: this.name }));

  protected readonly addCard = this.submission.action(async () => {
    const { listId } = this.page;
    const name = this.name.value.trim();
    const card = await this.steps.run('card', () => this.toDos.addGroup(name));
    await this.steps.run('list', () => this.toDos.updateGroup(listId, card));
    // Renames the card if the person has changed its name after a failure.
    if (card.name !== name) await this.toDos.updateGroupName(listId, card.id, name);
    await this.page.returnToList();
  });
}
