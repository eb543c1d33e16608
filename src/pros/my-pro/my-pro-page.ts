/*
 * Shows one pro from the viewpoint of one property, and offers to book a job with them, block them
 * or lift a block. The property is settled first, since the detail read needs its id, and the
 * messages in turn need the team id out of that detail. The list of pros and the blocks are read
 * beside it, and decide the fallback property, the usual kind of work and the menu. Blocking and
 * unblocking take the same course: a confirmation runs the write, a failure is shown and passed
 * back to it, and a success leaves the page through `WayToPros`.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { BookService } from '~/booking/shared/book-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { isolate } from '~/core/format/isolate';
import { errorMessage, isNotFound } from '~/core/http/api-error';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { failureWith } from '~/core/util/failure-with';
import { SlowPress } from '~/core/util/slow-press';
import { UtilService } from '~/core/util/util-service';
import { filenameFromUrl } from '~/messages/shared/attachments/file-names';
import { CommunicationService } from '~/messages/shared/communication-service';
import type { HeaderMenuItem } from '~/models/header-menu-item';
import type { BlockedPro } from '~/models/pro';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { ComingJobs } from '~/schedule/shared/coming-jobs';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { pageProperty } from '../shared/page-property';
import { prosAtProperty } from '../shared/pro-filters';
import { placesOf, propertyName } from '../shared/pro-places';
import { ProsService } from '../shared/pros-service';
import { WayToPros } from '../shared/way-to-pros';
import { ProBillingComponent } from './pro-billing-component';
import { ProPastJobsComponent } from './pro-past-jobs-component';

const SETTINGS: HeaderMenuItem = { label: 'Settings', action: 'goToProSettings' };
const BLOCK: HeaderMenuItem = { label: 'Block Pro', action: 'blockPro' };

/** A pro, as seen from one property. Parameters: `proId` in the path; `addressId`, `categoryId`, `backPage`. */
@Component({
  selector: 'app-my-pro-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    ImageComponent,
    InitialsIconComponent,
    LoadErrorComponent,
    ProBillingComponent,
    ProPastJobsComponent,
    ScrollWrapperComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './my-pro-page.html',
  styleUrl: './my-pro.scss',
})
export class MyProPage {
  private readonly params = inject(PageParams);
  private readonly pros = inject(ProsService);
  private readonly book = inject(BookService);
  private readonly communication = inject(CommunicationService);
  private readonly confirmService = inject(ConfirmService);
  private readonly comingJobs = inject(ComingJobs);
  protected readonly viewer = inject(Viewer);
  private readonly panel = inject(RightSidePanelService);
  private readonly wayToPros = inject(WayToPros);
  private readonly util = inject(UtilService);
  private readonly inPanel = inject(IN_PANEL);
  private readonly press = new SlowPress();

  /**
   * Converted once, because the ids in the pros and the blocks are compared with `===`, which a
   * text from the path would never match.
   */
  protected readonly proId = Number(this.params.get('proId'));
  protected readonly backPage = computed(() => this.params.get<string>('backPage') ?? this.wayToPros.path());
  private readonly place = pageProperty();
  protected readonly all = query(() => this.pros.all);
  /** If the opener, such as a link in the chat, names no property, the page takes one at which the pro works. */
  protected readonly property = computed(() => {
    // An `addressId` from the opener wins without a look at the pro's places. Otherwise the
    // current property stays if the pro works there, and else gives way to the first of the pro's
    // places: with property 2 current and places at 1 and 3, the page takes 1. If the list of pros
    // can't be read, there are no places, and the current property stays.
    const property = this.place.property();
    if (!property || this.params.get('addressId')) return property;
    // Undefined means "not decided yet" and holds back the detail read. Falling through here would
    // first read the detail for the current property and then again for another.
    if (this.all.pending()) return undefined;
    const own = this.places().map((place) => place.property);
    return own.find(({ id }) => id === property.id) ?? own[0] ?? property;
  });

  protected readonly detail = query(() => {
    // Undefined and null differ here: undefined waits with no source at all, while null goes on to
    // the read with `NaN` as the id.
    const property = this.property();
    // Without any property, the read fails as for a pro who is gone.
    return property === undefined ? null : this.pros.detail(this.proId, property?.id ?? NaN);
  });
  /**
   * Joins just the properties and the detail. The list of pros, the blocks and the messages stay
   * out, so a failure of one of those is not a failure of these reads.
   */
  protected readonly reads = together(this.place.properties, this.detail);
  protected readonly blocks = query(() => this.pros.blacklisted);
  /**
   * The team id is undefined until the detail is there, so this source is built anew once the
   * detail arrives.
   */
  protected readonly messages = query(() => this.communication.getSharedInbox(this.detail.data()?.team.id));

  protected readonly isGone = computed(() => isNotFound(this.detail.error()));
  protected readonly error = signal('');
  protected readonly block = computed(() =>
    this.blocks.data()?.find(({ homekeeper }) => homekeeper?.id === this.proId),
  );
  /** If the blocks can't be read, the pro counts as not blocked: the back end decides in the end. */
  protected readonly isUsable = computed(() => !this.blocks.pending() && !this.block());
  /** The last message that has a text or files. Suggestions have neither. */
  protected readonly lastMessage = computed(() =>
    this.messages
      .data()
      ?.rows.map(({ from_member, content: { text, files } }) => ({
        name: from_member.first_name,
        text: text || files.map(filenameFromUrl).join(', '),
      }))
      .findLast(({ text }) => text),
  );

  /**
   * Stands below `property`, which reads it. That works because a computed runs its function on
   * the first read, not where it is declared. A pro missing from the list is passed on as
   * undefined, and unread properties as an empty list.
   */
  private readonly places = computed(() => {
    const pro = this.all.data()?.find(({ id }) => id === this.proId);
    return placesOf(pro, this.place.properties.data() ?? []);
  });
  protected readonly assigned = computed(() => {
    // Two steps remove duplicates. The set of objects counts a property once even if the pro does
    // several kinds of work there; the set of names then merges properties that share a name. Two
    // properties called "Loft" give `n` 2 but "Loft" once in `names`.
    const properties = new Set(this.places().map(({ property }) => property));
    return {
      n: properties.size,
      names: [...new Set([...properties].map(propertyName))].map(isolate).join(', '),
    };
  });

  /** The pro's kind of work at the property. For other work, the booking would not offer the pro. */
  private readonly usualCategory = computed(() => {
    // The list is cut down to this pro before the property is applied, so at most this one pro is
    // left to destructure. Without a property, `NaN` is passed, which equals no id.
    const [pro] = prosAtProperty(
      (this.all.data() ?? []).filter(({ id }) => id === this.proId),
      this.property()?.id ?? NaN,
    );
    // Cleaning wins wherever it stands in the list, and otherwise the first kind of work counts:
    // 12 and 52 give 12. Without a matching pro the result is undefined.
    const ids = pro?.address_homekeeper_priorities.map((place) => place.service_type_id) ?? [];
    return ids.includes(CLEANING_CATEGORY_ID) ? CLEANING_CATEGORY_ID : ids[0];
  });

  protected readonly menu = computed(() => {
    // Empty until the detail and the blocks are read, outside the panel, and for a blocked pro.
    // After that, a private pro gives Settings, and anyone but a member gets Block, so a member
    // looking at a pro who is not private still has an empty menu.
    const pro = this.detail.data();
    if (!pro || !this.inPanel() || !this.isUsable()) return [];
    // A block applies to the whole account, so group managers can't block.
    return [...(pro.is_private ? [SETTINGS] : []), ...(this.viewer.isMember() ? [] : [BLOCK])];
  });

  protected goToBookJob(): Promise<void> {
    const property = this.property();
    // A category from the page's parameters goes before the usual one, so a booking keeps the kind
    // of work with which the page was opened.
    return this.press.run(() =>
      this.book.goToBookJob({
        address: property ? { id: property.id } : undefined,
        bookingType: 'add_job',
        hkId: this.proId,
        filterByPro: true,
        categoryId: this.params.get('categoryId') ?? this.usualCategory(),
      }),
    );
  }

  protected open(path: string, values: PageValues = {}): void {
    // `values` is spread last, so a caller can replace the pro, the property or the category that
    // are passed on by default.
    const list = { addressId: this.property()?.id, categoryId: this.params.get('categoryId') };
    void this.panel.navigateTo(path, { proId: this.proId, ...list, ...values });
  }

  protected async runMenuAction(action: string): Promise<void> {
    // Any action other than Settings runs on into blocking, so a new menu item needs its own
    // branch above that.
    if (action === SETTINGS.action) return this.open('my-pro-settings');
    const end = translate(
      'This will block them from your account, so they cannot see or accept any of your future job requests.',
    );
    // The body is a promise, so the dialog is asked for before the text about coming jobs is
    // known. `trim` removes the space left over when that text is empty.
    const isBlocked = await this.confirmService.confirm({
      title: translate('Block {name}?', this.firstName()),
      body: this.comingJobs
        .keptBy({ id: this.proId, ...this.firstName() })
        .then((kept) => `${end} ${kept}`.trim()),
      confirmText: 'Confirm Block',
      isDestructive: true,
      // The write starts inside this callback, not while the options are built, so nothing is
      // blocked before the user confirms.
      confirmAction: () =>
        this.telling(this.pros.blacklistPro([this.proId]), 'Error blocking pro: {message}'),
    });
    if (isBlocked) await this.finish('Pro blocked successfully');
  }

  /**
   * The `id` is that of the block entry, not of the pro, whereas `blacklistPro` takes the pro's
   * own id. Mixing them up would address another record.
   */
  protected async approveAndUnblock({ id }: BlockedPro): Promise<void> {
    const title = translate('Approve & Unblock {name}', this.firstName());
    const isApproved = await this.confirmService.confirm({
      title,
      body: 'This will give your approval to them to see and accept future job requests.',
      confirmText: title,
      sameRowButtons: false,
      confirmAction: () => this.telling(this.pros.unblacklistPro(id), 'Error unblocking pro: {message}'),
    });
    if (isApproved) await this.finish('Pro unblocked successfully');
  }

  private firstName() {
    return { name: this.detail.data()?.homekeeper.first_name ?? '' };
  }

  /**
   * Clears the last error, waits for the write, and on failure both keeps the message in `error`
   * and shows it. Rethrowing matters: if the error ended here, the confirmation would take the
   * failed write for a success and `finish` would follow.
   */
  private async telling(write: Promise<void>, failure: string): Promise<void> {
    this.error.set('');
    try {
      await write;
    } catch (error) {
      this.error.set(errorMessage(error));
      this.util.showError(failureWith(failure, error));
      throw error;
    }
  }

  private async finish(success: string): Promise<void> {
    this.util.showSuccess(success);
    await this.wayToPros.open();
  }
}
