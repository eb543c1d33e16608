import { Component, inject, input, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { CONCIERGE_TASK } from '~/concierge/shared/tickets';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { SlowPress } from '~/core/util/slow-press';
import { buildAddressName } from '~/properties/shared/property-names';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LastOpenList } from '../last-open-list';
import { ToDosProvider } from '../shared/to-dos-provider';

const MOST_POPULAR_HOME = { beds: 2, baths: 2, floors_amount: 2 };

/** Stands in for the checklists while the account has none, and offers three ways to make the first. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- named after the page whose empty state it is
  selector: 'to-dos-onboarding',
  imports: [ButtonComponent, ErrorMessageComponent, ImageComponent, TranslatePipe],
  template: `
    <h2 class="large-title-inline">{{ 'Get it Done Right' | translate }}</h2>
    <p class="secondary-body-inline">
      {{ 'Create a digital To-Do List and share it with any Pro for free!' | translate }}
    </p>
    @for (room of rooms; track room.name) {
      <div class="sample">
        <span class="header-inline">
          <vesk-image class="no-margin" width="20" src="assets/img/icons/rooms/{{ room.icon }}.svg" />
          {{ room.name | translate }}
        </span>
        <i></i><i></i>
      </div>
    }
    <vesk-error-message [text]="error()" />
    <vesk-button
      class="primary full-width"
      type="button"
      text="Create To-Do List in 1 Minute"
      [action]="createList"
    />
    <vesk-button
      class="secondary full-width"
      type="button"
      text="Have Concierge Add For Me"
      [action]="goToAddConciergeTask"
    />
    <button type="button" class="action-body-inline" (click)="handleOnboardingSelection('most_popular')">
      {{ 'Use Most Popular' | translate }}
    </button>
  `,
  styleUrl: './to-dos-onboarding-component.scss',
})
export class ToDosOnboardingComponent {
  private readonly client = inject(ClientService);
  private readonly queries = inject(QueryClient);
  private readonly toDos = inject(ToDosProvider);
  private readonly lastOpen = inject(LastOpenList);
  private readonly panel = inject(RightSidePanelService);

  readonly addressId = input.required<number>();

  protected readonly rooms = [
    { name: 'Kitchen', icon: 'kitchen' },
    { name: 'Bathroom', icon: 'bathroom_1' },
    { name: 'Laundry Room', icon: 'laundry' },
  ];
  protected readonly error = signal('');
  private readonly steps = new Steps();
  private readonly press = new SlowPress(this.error);

  protected readonly createList = () => this.handleOnboardingSelection('create_list');

  protected readonly goToAddConciergeTask = () =>
    this.panel.navigateTo('contact-concierge', {
      title: 'Concierge Action',
      type: CONCIERGE_TASK,
      isAddingToDoList: true,
    });

  protected handleOnboardingSelection(choice: 'create_list' | 'most_popular'): Promise<void> {
    return this.press.run(() => (choice === 'create_list' ? this.openCreateList() : this.useMostPopular()));
  }

  private async openCreateList(): Promise<void> {
    const addressId = this.addressId();
    const property = (await this.queries.fetch(this.client.detailedProperties)).find(
      ({ id }) => id === addressId,
    );
    const planId = property?.plans?.[0]?.id;
    const values = { addressId, addressName: buildAddressName(property), ...(planId && { planId }) };
    await this.panel.navigateTo('create-list', values, { only: true });
  }

  private async useMostPopular(): Promise<void> {
    const home = { address_id: this.addressId(), address_instructions: MOST_POPULAR_HOME };
    const readLists = () => this.queries.fetch(this.toDos.allLists, 0);
    this.lastOpen.forget();
    // Takes any list for the new one, since there was none before.
    await this.steps.create<unknown>(
      'list',
      () => this.client.saveHomeData(home),
      async () => (await readLists())[0],
    );
    await this.toDos.refreshLists();
  }
}
