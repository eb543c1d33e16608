import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  linkedSignal,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { BookService } from '~/booking/shared/book-service';
import { query } from '~/core/data/query';
import { ModalRef } from '~/core/modal/modal-ref';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { Leaving } from '~/core/navigation/leaving';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageFinder } from '~/core/navigation/page-finder';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { Address } from '~/models/address';
import type { Pro } from '~/models/pro';
import { ProsService } from '~/pros/shared/pros-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { HeaderProvider, type HeaderSearchItem } from '~/shell/search/header-provider';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { AbbrLastNamePipe } from '~/ui-kit/layout/pipes/abbr-last-name-pipe';
import { findItems, type SearchSection } from './search-section';

const abbrLastName = new AbbrLastNamePipe();

/** Finds properties, pros, pages and help articles by any part of their name. */
@Component({
  selector: 'app-global-search',
  imports: [ImageComponent, PrefetchDirective, TranslatePipe],
  templateUrl: './global-search-component.html',
  styleUrl: './global-search-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class GlobalSearchComponent {
  private readonly viewer = inject(Viewer);
  protected readonly modal = inject(ModalRef);
  private readonly navCtrl = inject(CustomNavController);
  private readonly leaving = inject(Leaving);
  private readonly panel = inject(RightSidePanelService);
  private readonly finder = inject(PageFinder);
  private readonly util = inject(UtilService);
  private readonly windowService = inject(WindowService);
  private readonly client = inject(ClientService);
  private readonly prosService = inject(ProsService);
  private readonly booking = inject(BookService);
  private readonly header = inject(HeaderProvider);

  private readonly input = viewChild.required<ElementRef<HTMLInputElement>>('input');

  private readonly hasRecords = inject(AuthState).signedIn() && this.viewer.accountType() !== 'employer';
  private readonly properties = query(() => (this.hasRecords ? this.client.properties : null));
  private readonly pros = query(() => (this.hasRecords ? this.prosService.all : null));

  private readonly sections = computed<SearchSection[]>(() => [
    { title: 'Properties', icon: 'home', items: (this.properties.data() ?? []).map(toPropertyItem) },
    { title: 'Pros', icon: 'person', items: (this.pros.data() ?? []).map(toProItem) },
    { title: 'Pages', icon: 'browsers', items: this.pageItems() },
    { title: 'Help Articles', icon: 'help-circle', items: this.header.helpArticlesItems },
  ]);
  /** Maintenance is for rental accounts; beta users are trying it out. */
  private readonly hasMaintenance = computed(() => this.viewer.isBeta() || this.viewer.isRental());
  private readonly pageItems = computed(() =>
    this.header.sectionsItems
      .filter(({ link }) => this.finder.offers(link) && (link !== '/maintenance' || this.hasMaintenance()))
      .filter(({ isWide }) => !isWide || this.windowService.isDesktopRes)
      // Phones reach the pros through "/job-request-workflows".
      .map((item) =>
        item.link === '/my-pros' && !this.windowService.isDesktopRes
          ? { ...item, link: '/job-request-workflows' }
          : item,
      ),
  );

  protected readonly text = signal('');
  protected readonly isLoading = computed(() => this.properties.pending() || this.pros.pending());
  protected readonly found = computed(() => findItems(this.sections(), this.text()));
  private readonly chosen = linkedSignal<string, HeaderSearchItem | undefined>({
    source: this.text,
    computation: () => undefined,
  });
  /** The chosen entry, found again if the properties or pros were read anew. */
  protected readonly selected = computed(() => {
    const chosen = this.chosen();
    return this.found()
      .flatMap((section) => section.items)
      .find(({ title, link }) => title === chosen?.title && link === chosen.link);
  });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      if (this.selected()) element.querySelector('#search-selected')?.scrollIntoView({ block: 'nearest' });
    });
  }

  protected clear(): void {
    this.text.set('');
    this.input().nativeElement.focus();
  }

  protected pressKey(event: KeyboardEvent): void {
    const items = this.found().flatMap((section) => section.items);
    const selected = this.selected();
    const index = selected ? items.indexOf(selected) : -1;
    if (!items.length) return;
    if (event.key === 'ArrowDown') this.chosen.set(items[Math.min(index + 1, items.length - 1)]);
    else if (event.key === 'ArrowUp') this.chosen.set(items[index - 1]);
    else if (event.key === 'Enter' && selected) void this.open(selected);
    else return;
    event.preventDefault();
  }

  protected async open(item: HeaderSearchItem): Promise<void> {
    this.modal.close();
    if (item.link.includes('://')) await this.util.openUrl(item.link);
    else
      await this.leaving.leaveAll(() => this.goTo(item), this.opensInPanel(item) ? location.href : item.link);
  }

  /** Whether the entry opens in the panel, over the shown page. */
  private opensInPanel({ isRightSidePanel }: HeaderSearchItem): boolean {
    return !!isRightSidePanel && this.windowService.isDesktopRes;
  }

  private async goTo({ link, isRightSidePanel }: HeaderSearchItem): Promise<void> {
    if (link === '/select-category') await this.booking.goToBookJob();
    else if (isRightSidePanel) await this.panel.navigateTo(link, {}, { only: true });
    else await this.navCtrl.navigateForward(link);
  }
}

/** Properties with a name are also found by their street. */
function toPropertyItem({ id, address_name, address1, address2 }: Address): HeaderSearchItem {
  const address = address2 ? `${address1}, ${address2}` : address1;
  return {
    title: address_name || address,
    searchTerms: [address],
    link: `/${overviewPath(id)}`,
  };
}

function toProItem({ id, name }: Pro): HeaderSearchItem {
  return {
    title: abbrLastName.transform(name),
    searchTerms: name ? [name] : [],
    link: `/my-pro/${id}`,
    isRightSidePanel: true,
  };
}
