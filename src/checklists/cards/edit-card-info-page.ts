import { Component, computed, effect, inject, untracked } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PhotoCaptionComponent } from '~/properties/shared/photo-notes/photo-caption-component';
import { PhotoList } from '~/properties/shared/photo-notes/photo-list';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { titleControl } from '../settings/title-control';
import { RecordMissingComponent } from '../shared/record-missing-component';
import { ToDosProvider } from '../shared/to-dos-provider';
import { cardOfPage } from './card-of-page';

/** Changes the name of a card and the captions of its photos. Parameters: `taskListId`, `addressId`, `roomId`. */
@Component({
  selector: 'app-edit-card-info-page',
  imports: [
    ButtonComponent,
    CardComponent,
    FormDirective,
    InputComponent,
    PageComponent,
    PhotoCaptionComponent,
    RecordMissingComponent,
  ],
  template: `
    <app-page title="Card Info" canGoBack>
      @if (page.card()) {
        <form class="fields" [veskForm]="submission" [alsoChanged]="photos.hasUnsaved()">
          <vesk-card>
            <vesk-input
              isName
              label="Card Name"
              icon="assets/svg/list.svg"
              errorMessage="Please enter the name of the card"
              [form]="name"
            />
          </vesk-card>
          <app-photo-caption [photos]="photos" />
          <vesk-button class="primary" text="Save Changes" [action]="saveChanges" />
        </form>
      } @else {
        <app-record-missing [query]="page.cards" />
      }
    </app-page>
  `,
})
export class EditCardInfoPage {
  private readonly toDos = inject(ToDosProvider);

  protected readonly page = cardOfPage('taskListId', 'addressId', 'roomId');
  protected readonly name = titleControl();
  protected readonly submission = new Submission(new FormGroup({ name: this.name }), this.page.card);
  protected readonly photos = new PhotoList();

  constructor() {
    const stored = computed(() => this.page.card()?.photos);
    effect(() => {
      // Shows only the card's own photos. Those of a room are changed on the room's pages.
      const photos = stored()?.filter(({ type }) => type === 'group');
      untracked(() => this.photos.fill(photos));
    });
  }

  protected readonly saveChanges = async () => {
    if (!this.submission.check()) return;
    const { listId, addressId, cardId } = this.page;
    try {
      await this.photos.save({ type: 'group', objectId: cardId, addressId });
    } finally {
      await this.toDos.updateGroupName(listId, cardId, this.name.value.trim());
    }
    await this.toDos.refreshCards(listId);
    await this.page.returnToCard();
  };
}
