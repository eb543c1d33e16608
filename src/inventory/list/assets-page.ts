import { afterNextRender, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { UrlStateService } from '~/core/navigation/url-state-service';
import { WindowService } from '~/core/window/window-service';
import { AboutThisPageService } from '~/onboarding/shared/about-this-page-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { ItemRow } from '../shared/item-rows';
import { ItemListComponent, type ItemListKind } from './item-list-component';

const NO_ASSET = { addressId: null, assetId: null };

/** The assets of all properties. `addressId` and `assetId`, in the path or in the query, open one of them. */
@Component({
  selector: 'app-assets-page',
  imports: [ItemListComponent],
  template: `<app-item-list [kind]="kind" [columns]="columns()" (opened)="goToRoomItemPage($event)" />`,
})
export class AssetsPage {
  private readonly urlStateService = inject(UrlStateService);
  private readonly window = inject(WindowService);
  private readonly panel = inject(RightSidePanelService);

  protected readonly kind: ItemListKind = {
    title: 'Assets',
    addText: 'Add Asset',
    noProperty: 'Please add a property to add an asset',
    intro: 'maintenance',
    consumable: false,
    narrowWidths: 'minmax(0, 1fr) minmax(0, 1fr) 32px',
  };
  protected readonly columns = computed(() =>
    this.window.isDesktopRes
      ? ['Item', 'Property', 'Year Installed', 'last-column']
      : ['Item', 'Property', 'last-column'],
  );

  constructor() {
    const { paramMap, queryParamMap } = inject(ActivatedRoute).snapshot;
    const named = paramMap.has('assetId') ? paramMap : queryParamMap;
    const [id, addressId] = [Number(named.get('assetId')), Number(named.get('addressId'))];
    const isDemo = inject(AboutThisPageService).isShown(this.kind.intro);
    if (id && addressId && !isDemo) afterNextRender(() => void this.goToRoomItemPage({ id, addressId }));

    this.panel
      .afterPanelClosed()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.urlStateService.updateQueryParams(NO_ASSET));
  }

  protected goToRoomItemPage({ id, addressId }: Pick<ItemRow, 'id' | 'addressId'>): Promise<void> {
    // On a phone, the list's address names no asset: going back to the list would open the asset again.
    const asset = this.window.isDesktopRes ? { addressId, assetId: id } : NO_ASSET;
    this.urlStateService.updateQueryParams(asset, '/assets');
    return this.panel.navigateTo(`item-details/${id}`, {
      addressId,
      cameFromRoute: 'assets',
      roomItemBackPage: 'assets',
    });
  }
}
