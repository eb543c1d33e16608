import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { helpArticle } from '~/core/environment/help-article';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { COPY_FAILED, CopyMark } from '~/core/util/copy-mark';
import { UtilService } from '~/core/util/util-service';
import { buildChecklistLink } from '~/job-history/shared/job-links';
import { parseAddressList } from '~/properties/shared/property-names';
import { ScheduleWrites } from '~/schedule/shared/schedule-writes';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { ToDosProvider } from '../shared/to-dos-provider';
import { ListMissingComponent } from './list-missing-component';
import { listOfPage } from './list-of-page';

/** Makes a link by which anybody can work through a list at one property. Parameter: `taskListId`. */
@Component({
  selector: 'app-share-list-page',
  imports: [
    ButtonComponent,
    CardComponent,
    DividerComponent,
    ErrorMessageComponent,
    FormsModule,
    ImageComponent,
    ListMissingComponent,
    LoadErrorComponent,
    PageComponent,
    PlaceholderCardsComponent,
    SelectComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './share-list-page.html',
  styleUrl: './share-list-page.scss',
})
export class ShareListPage {
  private readonly toDos = inject(ToDosProvider);
  private readonly client = inject(ClientService);
  private readonly writes = inject(ScheduleWrites);
  private readonly util = inject(UtilService);

  protected readonly article = helpArticle('to-do-list-links');
  protected readonly page = listOfPage();
  private readonly exists = computed(() => !!this.page.list());
  protected readonly cards = query(() => (this.exists() ? this.toDos.getListDetail(this.page.id) : null));
  private readonly properties = query(() => this.client.properties);
  protected readonly reads = together(this.cards, this.properties);
  protected readonly propertyChoices = computed(() => parseAddressList(this.properties.data() ?? []));
  protected readonly isLoaded = computed(() => !!this.cards.data() && !!this.properties.data());

  protected readonly chosen = signal<number | null>(null);
  protected readonly addressId = computed(() => this.chosen() ?? this.propertyChoices()[0]?.value);
  /** Empty until there is a link for the chosen property. */
  protected readonly link = signal('');
  protected readonly failure = signal('');
  protected readonly copied = new CopyMark();
  protected readonly couldNotOpen = computed(() => !!this.failure() && !this.link() && !this.chosen());

  constructor() {
    effect(() => {
      const addressId = this.addressId();
      if (addressId && this.exists()) untracked(() => void this.createLink(addressId));
    });
  }

  protected readonly copyLink = async () => {
    this.failure.set('');
    if (!(await this.copied.copy(this.link()))) this.failure.set(COPY_FAILED);
  };

  protected learnMore(): Promise<void> {
    return this.util.openUrl(this.article);
  }

  private async createLink(address_id: number): Promise<void> {
    this.link.set('');
    this.failure.set('');
    this.copied.clear();
    try {
      const { uuid } = await this.writes.createJobLink({
        link_origin_id: this.page.id,
        link_origin_key: 'address_task_list',
        address_id,
      });
      if (address_id === this.addressId()) this.link.set(buildChecklistLink(uuid));
    } catch (error) {
      if (address_id === this.addressId()) this.failure.set(errorMessage(error));
    }
  }
}
