import { Component, computed, effect, inject, untracked } from '@angular/core';
import { agentParams } from '~/ai/shared/agents';
import { query } from '~/core/data/query';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { isNotFound, missingRecord } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { HeaderMenuItem } from '~/models/header-menu-item';
import type { ToDoList } from '~/models/to-do-list';
import { AboutThisPageComponent } from '~/onboarding/shared/about-this-page-component';
import { NoPropertiesComponent } from '~/properties/shared/no-properties-component';
import { parseAddressList } from '~/properties/shared/property-names';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import type { HeaderIconItem } from '~/shell/top-nav/header-icon-item';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { hasToDos } from '../card-items';
import { LastOpenList } from '../last-open-list';
import { ListFiller } from '../list-filler';
import { inspectionChoices } from '../remote-inspection';
import { ChecklistSaves } from '../shared/checklist-saves';
import { ADD_LIST, parseToDoFilterItems } from '../shared/list-choices';
import { ToDosProvider } from '../shared/to-dos-provider';
import { KeptDrafts } from './editing/kept-drafts';
import { ListViewComponent } from './list-view-component';
import { ShownList } from './shown-list';
import { ToDosOnboardingComponent } from './to-dos-onboarding-component';

const ADD_PROPERTY = 0;

const MENU: (HeaderMenuItem & { fullPageOnly?: true })[] = [
  { label: 'View Jobs Applied', action: 'viewJobs', fullPageOnly: true },
  { label: 'Share List', action: 'shareList', fullPageOnly: true },
  { label: 'Edit Name/Description', action: 'editList' },
  { label: 'Edit Sections', action: 'editSections' },
  { label: 'List Settings', action: 'listSettings', fullPageOnly: true },
  { label: 'Copy Checklist', action: 'copyList' },
  { label: 'Delete Checklist', action: 'deleteList' },
];

/** Where a press does not close a to-do's editor. */
const OWN_PRESSES = 'app-editor-frame, .keeps-editor, .move-buttons, .cdk-overlay-pane';

/**
 * The editor of one checklist. Parameters: `taskListId`, else the list that was open last; `addressId`, else the
 * current property.
 */
@Component({
  selector: 'app-to-dos-page',
  imports: [
    AboutThisPageComponent,
    FilterComponent,
    ListViewComponent,
    LoadErrorComponent,
    NoPropertiesComponent,
    ScrollWrapperComponent,
    ToDosOnboardingComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  providers: [ShownList],
  templateUrl: './to-dos-page.html',
  styleUrl: './to-dos-page.scss',
  host: { '(click)': 'onWrapperClick($event)' },
})
export class ToDosPage {
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly pages = inject(PageFinder);
  private readonly confirmService = inject(ConfirmService);
  private readonly util = inject(UtilService);
  private readonly toDos = inject(ToDosProvider);
  private readonly filler = inject(ListFiller);
  private readonly lastOpen = inject(LastOpenList);
  private readonly drafts = inject(KeptDrafts);
  protected readonly saves = inject(ChecklistSaves);
  protected readonly shown = inject(ShownList);
  protected readonly inPanel = inject(IN_PANEL);

  protected readonly addressFilter = computed(() =>
    parseAddressList(this.shown.properties.data() ?? [], this.pages.offers('add-property')),
  );
  protected readonly toDoFilter = computed(() => parseToDoFilterItems(this.shown.lists.data() ?? []));
  private readonly isReordering = computed(() => !!this.shown.editing()?.cards.isReordering());

  private readonly appliedJobs = query(() => {
    const id = this.shown.listId();
    return id && this.inPanel() && !this.shown.example() ? this.toDos.getAppliedJobs(id) : null;
  });
  private readonly jobsAppliedSentence = computed(() => {
    const jobs = this.shown.example() ? [] : this.appliedJobs.data();
    if (!jobs) return 'View Jobs Applied';
    if (!jobs[0]) return 'Not used for any jobs';
    return translate('Used next on {date}', {
      date: formatDateTime(jobs[0].date, 'MMM d'),
    });
  });

  protected readonly menu = computed(() =>
    this.shown.editing() && this.shown.cards.data() && !this.isReordering()
      ? MENU.filter(({ fullPageOnly }) => !fullPageOnly || !this.inPanel())
      : [],
  );
  protected readonly icons = computed<HeaderIconItem[]>(() => {
    if (!this.inPanel() || !this.shown.editing()) return [];
    if (this.isReordering()) {
      return [{ id: 'done', icon: 'assets/svg/checkmark-outline.svg', tooltip: 'Done', label: 'Done' }];
    }
    return [
      {
        id: 'viewJobs',
        icon: 'assets/svg/information-circle-outline.svg',
        tooltip: this.jobsAppliedSentence(),
      },
      { id: 'shareList', icon: 'assets/svg/share-outline.svg', tooltip: 'Share List' },
    ];
  });

  protected readonly handleBackButton = () => {
    if (!this.isReordering()) return true;
    this.shown.editing()?.cards.exitReorderMode();
    return false;
  };

  constructor() {
    if (inject(WindowService).isDesktopRes && !this.inPanel()) void this.navCtrl.navigateRoot('checklists');
    else this.warnIfRemoteInspectionWontWork();
    this.lookForWantedList(inject(PageParams).get('taskListId'));
    effect(() => {
      const id = this.shown.listId();
      if (id === null || !isNotFound(this.shown.cards.error())) return;
      untracked(() => {
        const isTold = this.drafts.handBack(id);
        this.noticeDeletedList();
        // Closes the error message: the dialog with the unsaved words says the same.
        if (isTold) this.util.closeLastOpenedToast();
      });
    });
  }

  protected async handleAction(action: string): Promise<unknown> {
    const list = this.shown.list();
    const editing = this.shown.editing();
    if (!list || !editing || this.shown.example()) return;
    const values = { taskListId: list.id, addressId: editing.at.addressId };
    switch (action) {
      case 'viewJobs':
        return this.panel.navigateTo('apply-to-jobs', values);
      case 'shareList':
        return this.panel.navigateTo('share-list', { taskListId: list.id });
      case 'editList':
        return this.panel.navigateTo('rename-list', values);
      case 'listSettings':
        return this.panel.navigateTo('list-settings');
      case 'editSections':
        return editing.enterReorderMode();
      case 'done':
        return editing.cards.exitReorderMode();
      case 'copyList':
        editing.toDos.leaveEditors();
        return this.copyList(list, values.addressId);
      case 'deleteList':
        return this.deleteList(list);
      default:
        return;
    }
  }

  protected async changeAddress(id: number, selector: FilterComponent): Promise<void> {
    if (id !== ADD_PROPERTY) return this.shown.changeAddress(id);
    selector.value = this.shown.addressId();
    await this.panel.navigateTo('add-property');
  }

  protected async changeList(id: number, selector: FilterComponent): Promise<void> {
    if (id !== ADD_LIST) return this.shown.changeList(id);
    selector.value = this.shown.listId();
    await this.panel.navigateTo('add-to-dos-list', { hasToDoLists: true });
  }

  protected goToAgentPage(): void {
    if (this.shown.example()) return;
    void this.panel.navigateTo('agent', { ...agentParams('job_quality_agent') }, { only: true });
  }

  protected onWrapperClick({ target }: Event): void {
    // Keeps the editor open while its field has the focus: marking text may end outside.
    if ((target as Element).closest(OWN_PRESSES) || document.activeElement?.closest('app-to-do-form')) return;
    this.shown.editing()?.toDos.leaveEditors();
  }

  private async copyList(list: ToDoList, addressId: number): Promise<void> {
    await this.confirmService.confirm({
      title: 'Copy Checklist?',
      body: translate('This will create a copy of "{title}".', { title: list.title }),
      backText: 'Cancel',
      confirmText: 'Copy',
      confirmAction: async () => {
        await this.saves.settled();
        this.shown.changeList(await this.filler.copy(list.id, addressId));
        this.util.showSuccess('Checklist copied successfully.');
      },
      onFailure: (message) => this.util.showError(message, 10_000),
    });
  }

  private async deleteList({ id }: ToDoList): Promise<void> {
    let isDeleted = false;
    const loss = translate(
      'This will permanently delete this checklist and all its sections and items. You will not be able to undo this action.',
    );
    await this.confirmService.confirm({
      title: 'Delete Checklist?',
      body: this.toDos.usesOf(id).then((uses) => `${uses} ${loss}`.trim()),
      backText: 'Go Back',
      confirmText: 'Delete Checklist',
      isDestructive: true,
      confirmAction: async () => {
        isDeleted = await this.saves.save(async () => {
          await this.toDos.deleteList(id);
          this.drafts.drop(id);
        }, 'Failed to delete checklist');
      },
    });
    if (isDeleted) await this.leaveDeletedList();
  }

  /** Checks once whether the wanted list still exists: others may have deleted it. */
  private lookForWantedList(wanted: unknown): void {
    const search = effect(() => {
      const lists = this.shown.lists.data();
      if (!lists || this.shown.lists.fetching() || this.shown.example()) return;
      search.destroy();
      if (wanted && !lists.some(({ id }) => id === Number(wanted))) untracked(() => this.noticeDeletedList());
    });
  }

  private noticeDeletedList(): void {
    this.util.showError(missingRecord().message);
    void this.toDos.refreshLists();
    void this.leaveDeletedList();
  }

  /** On a phone, the page stays and shows the next list. */
  private async leaveDeletedList(): Promise<void> {
    if (!this.inPanel()) return;
    this.lastOpen.forget();
    this.panel.closeRightSidePanel();
    await this.navCtrl.navigateForward('checklists');
  }

  /** Checks only once, with the first list that the page shows. */
  private warnIfRemoteInspectionWontWork(): void {
    const warning = effect(() => {
      const cards = this.shown.cards.data();
      if (!cards || this.shown.cards.fetching() || this.shown.example()) return;
      warning.destroy();
      if (hasToDos(cards) || !inspectionChoices(untracked(this.shown.list)?.before_after_photos_state))
        return;
      this.util.showError(
        'Please add at least one checklist item to this checklist to ensure that remote inspection works.',
        10_000,
      );
    });
  }
}
