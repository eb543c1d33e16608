import { Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { QueryClient } from '~/core/data/query-client';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { NeedsPropertyComponent } from '~/properties/shared/needs-property-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { defaultKeys } from '../default-keys';
import { LastOpenList } from '../last-open-list';
import { ListCreation } from '../list-creation';
import { InspectionFieldsComponent } from '../settings/inspection-fields-component';
import { InspectionForm } from '../settings/inspection-form';
import { titleControl } from '../settings/title-control';
import { ToDosProvider } from '../shared/to-dos-provider';
import { CHECKLIST_TEMPLATES } from './checklist-templates';
import { TemplateCardsComponent } from './template-cards-component';

/** Makes a checklist, empty or from a template. Parameter: `hasToDoLists`. */
@Component({
  selector: 'app-add-list-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    DividerComponent,
    FormDirective,
    InputComponent,
    InspectionFieldsComponent,
    NeedsPropertyComponent,
    PageComponent,
    TemplateCardsComponent,
    TextComponent,
    TextareaComponent,
  ],
  templateUrl: './add-list-page.html',
})
export class AddListPage {
  private readonly params = inject(PageParams);
  private readonly toDos = inject(ToDosProvider);
  private readonly lastOpen = inject(LastOpenList);
  private readonly panel = inject(RightSidePanelService);
  private readonly viewer = inject(Viewer);
  private readonly onboarding = inject(OnboardingProvider);

  private readonly creation = new ListCreation(this.toDos, inject(QueryClient));
  private presses = 0;

  protected readonly hasToDoLists = this.params.get('hasToDoLists') === true;
  protected readonly templates = CHECKLIST_TEMPLATES;
  protected readonly form = new FormGroup({
    listName: titleControl(),
    listDescription: new FormControl<string | null>(null),
    default: new FormControl(false, { nonNullable: true }),
  });
  protected readonly inspection = new InspectionForm();
  protected readonly submission = new Submission(this.form);

  protected readonly addList = async () => {
    const state = this.submission.check() && this.inspection.state();
    if (!state) return;
    const { listName, listDescription, default: isDefault } = this.form.getRawValue();
    const list = { title: listName.trim(), description: listDescription, before_after_photos_state: state };
    const isRepeated = this.presses++ > 0;
    const { id } = await this.creation.create(() => list);
    // If an earlier press has made the list, saves what has changed in the form since.
    if (isRepeated) await this.toDos.updateTaskList(id, list);
    if (isDefault) await this.toDos.saveDefaultList(id, { key: defaultKeys.account, value: true });
    void this.onboarding.markGoalAsCompleted('toDos');
    this.lastOpen.remember(id);
    await this.openList(id);
  };

  protected readonly openList = (taskListId: number) =>
    this.panel.returnTo(this.params, 'to-dos', {
      taskListId,
      addressId: this.viewer.propertyId() ?? undefined,
    });
}
