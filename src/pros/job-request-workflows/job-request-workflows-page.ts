import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { errorMessage } from '~/core/http/api-error';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { ClientSettings } from '~/models/client-settings';
import type { ProEntry, ProPriorityEntry, ProPriorityList } from '~/models/pro-priority-list';
import { AddressesService } from '~/properties/shared/addresses-service';
import { NoPropertiesComponent } from '~/properties/shared/no-properties-component';
import { parseAddressList } from '~/properties/shared/property-names';
import { ComingJobs } from '~/schedule/shared/coming-jobs';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { escapeHtml } from '~/ui-kit/elements/text/escape-html';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TwoColumnRowComponent } from '~/ui-kit/elements/two-column-row/two-column-row-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { lastCategoryId, ListChoice, type ListName } from '../list-choice';
import {
  allowsFindNewPros,
  hasAutoAssignPro,
  isPro,
  parseProsIntoGroups,
  type PriorityCard,
} from '../shared/priority-list';
import { updatePriorityListSentence } from '../shared/priority-sentence';
import { propertyName } from '../shared/pro-places';
import { ProsService } from '../shared/pros-service';
import { renumbered } from './list-changes';
import { ListEdits } from './list-edits';
import { ListIntroComponent } from './list-intro-component';
import { PriorityCardsComponent } from './priority-cards-component';
import { showsList } from './shown-cards';

const PATH = 'job-request-workflows';

const upTo = (most: number) => Array.from({ length: most }, (_, index) => index + 1);

/** Shows who is asked, and in which order, for a kind of work at a property. Parameters: `addressId`, `categoryId`. */
@Component({
  selector: 'app-job-request-workflows-page',
  imports: [
    AlertComponent,
    ErrorMessageComponent,
    FilterComponent,
    ForAdminsComponent,
    FormsModule,
    HeaderSelectComponent,
    ListIntroComponent,
    LoadErrorComponent,
    NoPropertiesComponent,
    PageHeaderComponent,
    PriorityCardsComponent,
    ScrollWrapperComponent,
    SelectComponent,
    TextComponent,
    ToggleComponent,
    TranslatePipe,
    TwoColumnRowComponent,
    WrapperComponent,
  ],
  templateUrl: './job-request-workflows-page.html',
  styleUrl: './job-request-workflows-page.scss',
})
export class JobRequestWorkflowsPage {
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly pros = inject(ProsService);
  private readonly edits = inject(ListEdits);
  private readonly confirmService = inject(ConfirmService);
  private readonly comingJobs = inject(ComingJobs);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  protected readonly viewer = inject(Viewer);
  private readonly window = inject(WindowService);
  private readonly inPanel = inject(IN_PANEL);
  protected readonly backPage = inject(PageParams).get<string>('backPage');

  protected readonly choice = new ListChoice(lastCategoryId());
  private readonly settings = query(() => this.client.settings);
  private readonly stored = query(() => {
    const name = this.choice.list();
    return name && this.pros.priorityList(name.categoryId, name.addressId);
  });
  protected readonly reads = together(
    this.choice.properties,
    this.choice.categories,
    this.settings,
    this.stored,
  );

  protected readonly isWide = computed(() => this.window.isDesktopRes && !this.inPanel());
  protected readonly isEditing = signal(false);
  protected readonly error = signal('');

  protected readonly propertyItems = computed(() => parseAddressList(this.choice.properties.data() ?? []));
  protected readonly timeItems = computed(() =>
    upTo(72).map((n) => ({
      value: n,
      viewValue: n === 1 ? translate('1 hour') : translate('{n} hours', { n }),
    })),
  );
  protected readonly percentItems = upTo(100).map((n) => ({ value: n, viewValue: `${n}%` }));

  /** All that the page shows of a list; null until the list is read. */
  protected readonly shown = computed(() => {
    const [name, property] = [this.choice.list(), this.choice.property()];
    const list = name && (this.edits.unsavedList(name) ?? this.stored.data());
    if (!name || !property || !list) return null;
    const grouped = parseProsIntoGroups(list);
    return {
      name,
      list,
      cards: grouped.favorited,
      showsList: showsList(list, name.categoryId),
      hasAutoAssignPro: grouped.favorited.some(hasAutoAssignPro),
      findsNewPros: allowsFindNewPros(list),
      isOutsideUs: property.country_code !== 'US',
      sentence: translate('For <u>{property}</u>, {sentence}', {
        property: escapeHtml(propertyName(property)),
        sentence: updatePriorityListSentence(grouped),
      }),
    };
  });
  protected readonly cutoffs = computed(
    () => this.edits.unsavedCutoffs() ?? this.settings.data()?.reschedule,
  );

  constructor() {
    // Notes the property: next time, the page opens with it.
    effect(() => {
      const property = this.choice.property();
      untracked(() => {
        if (property && property.id !== this.viewer.propertyId()) this.addresses.setCurrentAddress(property);
      });
    });
  }

  protected saveOrder(name: ListName, list: ProPriorityList, cards: PriorityCard[]): void {
    this.edits.saveOrder(name, renumbered(list, cards));
  }

  protected saveAutoAssign(name: ListName, list: ProPriorityList, entry: ProEntry, isOn: boolean): void {
    this.edits.saveAutoAssign(name, list, entry.id, isOn);
  }

  protected saveCutoffs(change: Partial<ClientSettings['reschedule']>): void {
    const cutoffs = this.cutoffs();
    if (cutoffs) this.edits.saveCutoffs(cutoffs, change);
  }

  protected async removeProFromList(name: ListName, entry: ProEntry): Promise<void> {
    const { id, first_name } = entry.object;
    const pro = { id, name: first_name };
    const end = translate(
      'The pro will be removed from the list for this address for this service type. You cannot undo this action.',
    );
    const isRemoved = await this.confirmService.confirm({
      title: translate('Remove {name} From List?', { name: first_name }),
      body: this.comingJobs.keptBy(pro, [name.addressId]).then((kept) => `${end} ${kept}`.trim()),
      confirmText: 'Remove from List',
      isDestructive: true,
      confirmAction: () => this.keepingFailure(this.edits.remove(name, entry)),
      // A block applies to the whole account, so group managers can't block.
      ...(!this.viewer.isMember() && {
        blockAction: () => this.keepingFailure(this.edits.block(name, entry)),
        blockNotice: this.comingJobs.keptEverywhere(pro, name.addressId),
      }),
    });
    if (isRemoved) this.util.showSuccess('Pro removed from list');
  }

  protected openEntry(entry: ProPriorityEntry): void {
    this.open(isPro(entry) ? `my-pro/${entry.object.id}` : 'vesk-find-new-pro');
  }

  protected open(path: string): void {
    void this.panel.navigateTo(path, { ...this.choice.list(), backPage: PATH });
  }

  private async keepingFailure(write: Promise<void>): Promise<void> {
    this.error.set('');
    try {
      await write;
    } catch (error) {
      this.error.set(errorMessage(error));
      throw error;
    }
  }
}
