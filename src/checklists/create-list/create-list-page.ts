import { Component, DestroyRef, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { QueryClient } from '~/core/data/query-client';
import { SingleCreation } from '~/core/data/single-creation';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SelectItem } from '~/models/select-item';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LastOpenList } from '../last-open-list';
import { requireIds } from '../require-ids';
import { ToDosProvider } from '../shared/to-dos-provider';

const upTo = (most: number): SelectItem<number>[] =>
  Array.from({ length: most }, (_, index) => ({ value: index + 1, viewValue: String(index + 1) }));

/** Makes a property's rooms and first checklist from its size. Parameters: `addressId`, `addressName`, `planId`. */
@Component({
  selector: 'app-create-list-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    PageComponent,
    SelectComponent,
    TranslatePipe,
  ],
  template: `
    <app-page title="Create First List" canGoBack>
      <form class="fields" [veskForm]="submission">
        <div class="text-center body-inline">
          {{ 'Please let us know some detail about the address for this list:' | translate }}
          <strong>{{ params.get('addressName') }}</strong>
        </div>
        <vesk-card>
          <div class="fields">
            <vesk-select
              label="Number of Bedrooms"
              icon="assets/svg/bed.svg"
              hideSearch
              [items]="rooms"
              [form]="form.controls.beds"
            />
            <vesk-select
              label="Number of Bathrooms"
              icon="assets/svg/bed.svg"
              hideSearch
              [items]="rooms"
              [form]="form.controls.baths"
            />
            <vesk-select
              label="Number of Floors"
              icon="assets/svg/home.svg"
              [items]="floors"
              [form]="form.controls.floors_amount"
            />
          </div>
        </vesk-card>
        <vesk-error-message [text]="submission.error()" />
        <vesk-button class="primary" text="Create Checklist" [action]="save" />
      </form>
    </app-page>
  `,
})
export class CreateListPage {
  protected readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly toDos = inject(ToDosProvider);
  private readonly queries = inject(QueryClient);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly lastOpen = inject(LastOpenList);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly inPanel = inject(IN_PANEL);
  private readonly lifetime = inject(DestroyRef);
  private readonly creation = new SingleCreation(this.toDos.allLists, ({ address_id }) => [address_id]);

  protected readonly rooms = upTo(10);
  protected readonly floors = upTo(5);
  protected readonly form = new FormGroup({
    beds: new FormControl(2, { nonNullable: true }),
    baths: new FormControl(2, { nonNullable: true }),
    floors_amount: new FormControl(2, { nonNullable: true }),
  });
  protected readonly submission = new Submission(this.form);

  constructor() {
    requireIds('addressId');
  }

  protected readonly save = this.submission.action(async () => {
    const planId = this.params.get<number>('planId');
    const home = {
      address_id: Number(this.params.get('addressId')),
      address_instructions: this.form.getRawValue(),
      ...(planId && { plan_id: planId }),
    };
    await this.creation.save([home.address_id], { create: () => this.client.saveHomeData(home) });
    void this.onboarding.markGoalAsCompleted('toDos');
    // Reads the lists anew: the editor opens the first, which is then the new list.
    await this.queries.fetch(this.toDos.allLists, 0);
    this.lastOpen.forget();
    if (this.lifetime.destroyed) return;
    if (!this.inPanel()) {
      await this.navCtrl.navigateRoot('to-dos');
      return;
    }
    this.panel.closeRightSidePanel();
    await this.navCtrl.navigateForward('checklists');
  });
}
