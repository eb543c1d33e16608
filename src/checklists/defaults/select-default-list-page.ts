import { Component, computed, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import type { ToDoList } from '~/models/to-do-list';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { defaultKeys, holderOf, onlyWorkOf, withWork } from '../default-keys';
import { LastOpenList } from '../last-open-list';
import { leadToEditor } from '../require-ids';
import { getAllToDoListItems } from '../shared/list-choices';
import { ToDosProvider } from '../shared/to-dos-provider';

const UPDATED = {
  header: 'Default List Updated',
  body: 'This list will automatically be used for all jobs at this address.',
  buttonText: 'Ok',
  buttonRoute: 'to-dos',
};

const NOT_USED = {
  header: 'Not Using Checklists',
  body: 'You are no longer using checklists by default at this address for future jobs.  You can still apply a list to a single job.',
  note: 'A service that has its own default list keeps it.',
  buttonText: 'Ok',
  buttonRoute: 'list-settings',
};

/**
 * Chooses a property's default list. Parameters: `addressId`, else the current property; `defaultListId`, chosen at
 * first unless `deletedList`, `cameFromApplyListToJobs` or `hasNoDefaultList` says why there is no default.
 */
@Component({
  selector: 'app-select-default-list-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    RadioButtonComponent,
    TextComponent,
  ],
  template: `
    <app-page title="Select New Default List" [canGoBack]="!news">
      @if (lists.data()) {
        <form class="fields" [veskForm]="submission">
          @if (news) {
            <div class="text-center">
              <vesk-text [header]="news" /><br />
              <vesk-text secondaryBody="Please select a new default list." />
            </div>
          }
          <vesk-card>
            <vesk-radio-button
              label="Select the default list at this address."
              errorMessage="Please select an option"
              [items]="choices()"
              [form]="listId"
            />
          </vesk-card>
          <vesk-button class="primary" text="Set New Default List" [action]="save" />
          <vesk-error-message [text]="submission.error()" />
        </form>
      } @else {
        <vesk-load-error [query]="lists" />
      }
    </app-page>
  `,
})
export class SelectDefaultListPage {
  private readonly params = inject(PageParams);
  private readonly toDos = inject(ToDosProvider);
  private readonly lastOpen = inject(LastOpenList);
  private readonly queries = inject(QueryClient);
  private readonly panel = inject(RightSidePanelService);

  private readonly addressId = Number(this.params.get('addressId') ?? inject(Viewer).propertyId());
  protected readonly news = this.params.get('deletedList')
    ? 'Checklist deleted.'
    : this.params.get('cameFromApplyListToJobs')
      ? 'Updates saved.'
      : null;

  protected readonly lists = query(() => this.toDos.allLists);
  protected readonly choices = computed(() =>
    getAllToDoListItems(this.lists.data() ?? [], "Don't use checklists by default"),
  );

  protected readonly listId = new FormControl(
    this.news || this.params.get('hasNoDefaultList')
      ? null
      : (this.params.get<number>('defaultListId') ?? null),
    Validators.required,
  );
  protected readonly submission = new Submission(new FormGroup({ listId: this.listId }));

  constructor() {
    if (!this.addressId) leadToEditor();
  }

  protected readonly save = this.submission.action(async () => {
    const key = defaultKeys.property(this.addressId);
    const chosen = this.listId.value;
    const lists = chosen ? [] : await this.queries.fetch(this.toDos.allLists);
    const target = chosen || holderOf(lists, key)?.id;
    if (target) await this.toDos.saveDefaultList(target, { key, value: !!chosen }, this.addressId);
    if (chosen) this.lastOpen.remember(chosen);
    else this.lastOpen.forget();
    await this.panel.replacePage(this.params, 'success', chosen ? UPDATED : unsetNotice(lists));
  });
}

/** Says that the account's default list now applies, if there is one. */
function unsetNotice(lists: readonly ToDoList[]) {
  const ofAccount = holderOf(lists, defaultKeys.account);
  if (!ofAccount) return NOT_USED;
  const body = translate(
    'Future jobs at this address get the default list of your account, "{title}". You can still apply another list to a single job.',
    { title: withWork(ofAccount.title, onlyWorkOf(ofAccount, defaultKeys.account)) },
  );
  return { ...NOT_USED, header: UPDATED.header, body };
}
