import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { SaveQueue } from '~/core/data/save-queue';
import { isSignedOut } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import type { Address } from '~/models/address';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DragDropItemDirective } from '~/ui-kit/layout/drag-drop/drag-drop-item-directive';
import { DragDropListComponent } from '~/ui-kit/layout/drag-drop/drag-drop-list-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { TagComponent } from '~/ui-kit/layout/tag/tag-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { PropertyLinesComponent } from '../property-lines/property-lines-component';
import { AddressesService } from '../shared/addresses-service';
import { NeedsPropertyComponent } from '../shared/needs-property-component';
import { searchProperties } from '../shared/property-names';

/** All properties: to find one and open it on the Overview, and to put them in order. */
@Component({
  selector: 'app-addresses-page',
  imports: [
    DragDropItemDirective,
    DragDropListComponent,
    EmptyListComponent,
    ImageComponent,
    LoadErrorComponent,
    NeedsPropertyComponent,
    NgTemplateOutlet,
    PageHeaderComponent,
    PropertyLinesComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    SmallButtonComponent,
    TagComponent,
    TextComponent,
    ToggleComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './addresses-page.html',
  styleUrl: './addresses-page.scss',
})
export class AddressesPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly panel = inject(RightSidePanelService);
  protected readonly pages = inject(PageFinder);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);

  // Known properties show at once, and are read again each time the page opens.
  protected readonly properties = query(() => ({ ...this.client.properties, age: 0 }));

  private readonly orders = new SaveQueue((ids: number[]) => this.saveOrder(ids), 300);
  /** Keeps the person's order until the back end has saved or refused it. */
  protected readonly ordered = linkedSignal<{ saved: Address[]; isUnsaved: boolean }, Address[]>({
    source: () => ({ saved: this.properties.data() ?? [], isUnsaved: this.orders.unsaved() }),
    computation: ({ saved, isUnsaved }, previous) => (isUnsaved && previous ? previous.value : [...saved]),
  });
  protected readonly isOrdering = signal(false);

  /** Keeps the search for people who come back from a property. */
  protected readonly search = signal(this.params.get<string>('search') ?? '');
  protected readonly found = computed(() => searchProperties(this.ordered(), this.search()));

  protected readonly rows = rowsInSight(this.found, { wide: 41, narrow: 61 });

  protected order(isOrdering: boolean): void {
    this.search.set('');
    this.isOrdering.set(isOrdering);
  }

  protected keepOrder(properties: Address[]): void {
    this.ordered.set([...properties]);
    this.orders.push(properties.map(({ id }) => id));
  }

  protected async open(property: Address): Promise<void> {
    this.params.set({ search: this.search() });
    this.addresses.setCurrentAddress(property);
    await this.navCtrl.navigateForward(overviewPath(property.id));
  }

  protected add(): void {
    void this.panel.navigateTo('property');
  }

  private async saveOrder(ids: number[]): Promise<void> {
    try {
      await this.client.saveNewAddressesOrder(ids);
      await this.properties.refetch();
    } catch (error) {
      // Leaves the order in the queue, which saves it after the next sign-in.
      if (isSignedOut(error)) throw error;
      // Shows no error if the person has changed the order again meanwhile: the newest order is saved next.
      if (this.ordered().some(({ id }, index) => id !== ids[index])) return;
      this.util.showError(failureWith('The new order could not be saved. {message}', error));
    }
  }
}
