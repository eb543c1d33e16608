import { Component, computed, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { BookJobService } from '~/booking/shared/book-job-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { buildAddressName } from '~/properties/shared/property-names';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { defaultKeys } from '../default-keys';
import { leadToEditor } from '../require-ids';
import { listChoices } from '../shared/list-choices';
import { ToDosProvider } from '../shared/to-dos-provider';
import type { EditDefaultListParams } from './edit-default-list-params';
import { serviceChoices } from './service-choices';
import { TemplateNoteComponent } from './template-note-component';

/** Adds or changes one default. Parameters: `EditDefaultListParams`. */
@Component({
  selector: 'app-edit-default-list-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    SelectComponent,
    TemplateNoteComponent,
    TranslatePipe,
  ],
  templateUrl: './edit-default-list-page.html',
})
export class EditDefaultListPage {
  private readonly params = inject(PageParams);
  private readonly toDos = inject(ToDosProvider);
  private readonly client = inject(ClientService);
  private readonly bookJob = inject(BookJobService);
  private readonly panel = inject(RightSidePanelService);

  private readonly opening = this.params.all() as EditDefaultListParams;
  protected readonly edited = this.opening.edited;
  /** Null for a default of the account. */
  protected readonly addressId = (this.opening.type === 'address' && this.opening.addressId) || null;

  private readonly lists = query(() => this.toDos.allLists);
  private readonly services = query(() => (this.addressId ? null : this.bookJob.allRequiredTeamServices));
  private readonly properties = query(() => (this.addressId ? this.client.properties : null));
  protected readonly reads = together(this.lists, this.services, this.properties);
  protected readonly isLoaded = computed(
    () => !!this.lists.data() && !!(this.services.data() ?? this.properties.data()),
  );

  protected readonly propertyName = computed(() =>
    buildAddressName(this.properties.data()?.find(({ id }) => id === this.addressId)),
  );
  protected readonly listItems = computed(() => listChoices(this.lists.data() ?? []));
  /** The services, by the keys of their defaults. The account's own default can be edited here, but not added. */
  protected readonly serviceItems = computed(() => [
    ...(this.edited?.key === defaultKeys.account
      ? [{ value: defaultKeys.account, viewValue: 'Account Default' }]
      : []),
    ...serviceChoices(this.services.data() ?? []).map((choice) => ({
      ...choice,
      value: defaultKeys.accountService(choice.value),
    })),
  ]);

  protected readonly form = new FormGroup({
    key: new FormControl(
      this.addressId ? defaultKeys.property(this.addressId) : this.edited?.key,
      Validators.required,
    ),
    listId: new FormControl(this.edited?.taskListId, Validators.required),
  });
  protected readonly submission = new Submission(this.form);

  constructor() {
    if (this.opening.type !== 'account' && !this.addressId) leadToEditor();
  }

  protected readonly save = this.submission.action(async () => {
    const { key, listId } = this.form.getRawValue();
    if (!key || !listId) return;
    await this.setFormer(false);
    try {
      await this.toDos.saveDefaultList(listId, { key, value: true }, this.addressId);
    } catch (error) {
      await this.setFormer(true);
      throw error;
    }
    await this.panel.returnTo(this.params, 'default-lists');
  });

  private async setFormer(value: boolean): Promise<void> {
    if (!this.edited) return;
    await this.toDos.saveDefaultList(this.edited.taskListId, { key: this.edited.key, value }, this.addressId);
  }
}
