import { computed, inject, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { errorMessage, isRefusal } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { GenomeService } from '~/inventory/shared/genome-service';
import type { MaintenanceSuggestion } from '~/models/maintenance-suggestion';
import { buildAddressName, onlyProperty } from '~/properties/shared/property-names';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { urgencyOf } from '../shared/task-words';
import { MaintenanceSuggestionsService } from '../suggestion/maintenance-suggestions-service';
import { BoardTasks } from './board-tasks';

export interface SuggestionCard {
  /** A text, so that it never equals a task's id. */
  id: string;
  title: string;
  priorityIcon: string | undefined;
  address: string;
  showArrowOnly: boolean;
  open(): unknown;
  reject(): unknown;
}

/** The cards at the end of the first column: the suggestions, or an invitation when there are none. */
export class BoardSuggestions {
  private readonly maintenanceSuggestionsService = inject(MaintenanceSuggestionsService);
  private readonly genome = inject(GenomeService);
  private readonly board = inject(BoardTasks);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly viewer = inject(Viewer);
  private readonly util = inject(UtilService);

  private readonly suggestions = query(() => this.maintenanceSuggestionsService.maintenanceSuggestions);
  private readonly hideSuggestedCard = signal(false);
  private readonly invites = computed(
    () => !this.suggestions.pending() && !this.suggestions.data()?.length && !this.hideSuggestedCard(),
  );
  private readonly items = query(() =>
    this.invites() ? this.genome.inventoryRoomObjects({ page: 1, per_page: 1 }) : null,
  );
  private readonly rejecting = new Set<number>();

  readonly cards = computed((): SuggestionCard[] => {
    const [property] = this.board.properties.data() ?? [];
    const address = property && buildAddressName(property);
    if (this.invites()) return this.items.pending() ? [] : this.invitation();
    const chosen = this.chosenProperties();
    const shown = (this.suggestions.data() ?? []).filter(
      ({ room_object }) => !chosen.length || (!!room_object && chosen.includes(room_object.address_id)),
    );
    return shown.map((suggestion) => ({
      id: `suggestion ${suggestion.id}`,
      title: suggestion.title,
      priorityIcon: (urgencyOf(suggestion.urgency) ?? urgencyOf('normal'))?.icon,
      address: suggestion.address_name || address || '',
      showArrowOnly: false,
      open: () => this.panel.navigateTo('suggestion', { suggestionId: suggestion.id }, { only: true }),
      reject: () => this.rejectSuggestion(suggestion),
    }));
  });

  constructor(
    private readonly addIssueReport: () => void,
    /** The properties of the board's filter; empty for all. */
    private readonly chosenProperties: () => readonly number[],
  ) {}

  /** The invitation names the property at which a new task starts. */
  private invitation(): SuggestionCard[] {
    const startId = onlyProperty(this.chosenProperties()) ?? this.viewer.propertyId();
    const properties = this.board.properties.data() ?? [];
    const property = properties.find(({ id }) => id === startId) ?? properties[0];
    const hasAssets = (this.items.data()?.total ?? 0) > 0;
    return [
      {
        id: 'invitation',
        title: translate(
          hasAssets ? 'Log maintenance for your assets' : 'Add assets to get smart maintenance',
        ),
        priorityIcon: 'assets/img/normal-priority.svg',
        address: buildAddressName(property) || translate('Select Property'),
        showArrowOnly: !hasAssets,
        open: () => (hasAssets ? this.addIssueReport() : this.navCtrl.navigateForward('assets')),
        reject: () => this.hideSuggestedCard.set(true),
      },
    ];
  }

  private async rejectSuggestion({ id }: MaintenanceSuggestion): Promise<void> {
    if (this.rejecting.has(id)) return;
    this.rejecting.add(id);
    try {
      await this.maintenanceSuggestionsService.rejectSuggestion(id);
    } catch (error) {
      this.util.showError(isRefusal(error) ? errorMessage(error) : 'Failed to reject suggestion');
    } finally {
      this.rejecting.delete(id);
    }
  }
}
