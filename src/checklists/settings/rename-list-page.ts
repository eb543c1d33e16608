import { Component, computed, inject, linkedSignal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { pressAction } from '~/core/util/press-action';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LastOpenList } from '../last-open-list';
import { ToDosProvider } from '../shared/to-dos-provider';
import { KeptDrafts } from '../to-dos/editing/kept-drafts';
import { ListMissingComponent } from './list-missing-component';
import { listOfPage } from './list-of-page';
import { RequiredFieldsComponent } from './required-fields-component';
import { titleControl } from './title-control';

/**
 * Changes a list's name and description and whether it requires its custom fields, or deletes it. Parameters:
 * `taskListId`, `addressId`.
 */
@Component({
  selector: 'app-rename-list-page',
  imports: [
    ButtonComponent,
    CardComponent,
    FormDirective,
    InputComponent,
    ListMissingComponent,
    PageComponent,
    RequiredFieldsComponent,
    TextComponent,
    TextareaComponent,
  ],
  templateUrl: './rename-list-page.html',
})
export class RenameListPage {
  private readonly params = inject(PageParams);
  private readonly toDos = inject(ToDosProvider);
  private readonly lastOpen = inject(LastOpenList);
  private readonly drafts = inject(KeptDrafts);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly inPanel = inject(IN_PANEL);

  protected readonly page = listOfPage();
  private readonly storedDemand = computed(() => !!this.page.list()?.block_complete_on_missing_fields);
  protected readonly demandsFields = linkedSignal(this.storedDemand);

  protected readonly form = new FormGroup({
    title: titleControl(),
    description: new FormControl<string | null>(null),
  });
  protected readonly submission = new Submission(this.form, this.page.list);

  protected readonly renameList = pressAction(async () => {
    if (!this.submission.check()) return;
    const { title, ...changes } = this.submission.changes();
    const texts = title === undefined ? changes : { ...changes, title: title.trim() };
    const demandsFields = this.demandsFields();
    if (Object.keys(texts).length) await this.toDos.updateTaskList(this.page.id, texts);
    if (demandsFields !== this.storedDemand())
      await this.toDos.saveBlockCompleteOnMissingFields(this.page.id, demandsFields);
    await this.page.finish();
  });

  private readonly confirmDeleteList = pressAction(async () => {
    this.lastOpen.forget();
    await this.toDos.deleteList(this.page.id);
    this.drafts.drop(this.page.id);
  });

  protected async deleteList(): Promise<void> {
    const loss = translate('You will not be able to undo this action.');
    await this.confirmService.confirm({
      title: 'Delete List?',
      body: this.toDos.usesOf(this.page.id).then((uses) => `${uses} ${loss}`.trim()),
      backText: 'Go Back',
      confirmText: 'Delete List',
      isDestructive: true,
      confirmAction: () => this.confirmDeleteList(),
    });
    if (this.page.list()) return;
    if (!this.inPanel()) return this.panel.returnTo(this.params, 'to-dos', { taskListId: undefined });
    this.panel.closeRightSidePanel();
    await this.navCtrl.navigateForward('checklists');
  }
}
