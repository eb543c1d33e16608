import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { errorMessage } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ListPage } from '~/core/http/list-page';
import { Viewer } from '~/core/session/viewer';
import { UtilService } from '~/core/util/util-service';
import type { BillingHistoryItem } from '~/models/billing-history-item';
import type { InvoicePaymentPreview } from '~/models/invoice';
import type { BarePro, BlockedPro, Pro, ProDetail } from '~/models/pro';
import type { ProPriorityList } from '~/models/pro-priority-list';
import type { ServiceCategory } from '~/models/service-category';
import { filterApprovedGroup, withSlotMoved } from './priority-list';
import { hasMarketplacePro, hasPrivatePro, privatePros, prosAtProperty } from './pro-filters';
import type {
  FindNewProsSetting,
  ListedPriority,
  NewPro,
  ProContact,
  ProCreditBalance,
  ProServiceSetting,
  ProSettingsFilters,
  ProSettingsUpdate,
  ProsOfCategory,
  SendPaymentPayload,
  TeamSetting,
} from './pro-records';

const LIST_AGE = 180_000;
const LIST_KEEP = 600_000;
const HOUR = 3_600_000;
const ADDED_AT_ONCE = 4;

/**
 * The pros of the account, and the lists that say who is asked to do which work at which property.
 *
 *     private readonly all = query(() => this.pros.all);
 *     protected readonly own = computed(() => privatePros(this.all.data() ?? []));
 *
 * Code that changes a pro or a list elsewhere invalidates `['pros']`.
 */
@Injectable({ providedIn: 'root' })
export class ProsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly viewer = inject(Viewer);
  private readonly util = inject(UtilService);

  readonly all: QuerySource<Pro[]> = {
    key: ['pros', 'list'],
    fetch: () =>
      this.http.get('api/v1/customer/homekeepers?includes=next_job,last_job,address_homekeeper_priorities'),
    age: LIST_AGE,
    keep: LIST_KEEP,
  };

  readonly blacklisted: QuerySource<BlockedPro[]> = {
    key: ['pros', 'blacklisted'],
    fetch: () => this.http.get('api/v1/customer/blacklisted-homekeepers'),
    age: LIST_AGE,
    keep: LIST_KEEP,
  };

  readonly serviceCategories: QuerySource<ServiceCategory[]> = {
    key: ['service-categories'],
    fetch: () => this.http.get('api/v1/customer/service-types'),
    age: HOUR,
    keep: HOUR,
  };

  /** The account's own pros, sorted by name. Blocked pros are left out: nobody can give them a job. */
  readonly assignable: QuerySource<Pro[]> = {
    key: ['pros', 'assignable'],
    fetch: async () => privatePros(await this.unblocked()),
    age: LIST_AGE,
    keep: LIST_KEEP,
  };

  /** The pros who can join a list of a property: they have no place there, or only on its other lists. */
  notOnList(addressId: number, serviceTypeId: number): QuerySource<BarePro[]> {
    return {
      key: ['pros', 'not-on-list', addressId, serviceTypeId],
      fetch: async () => {
        // The back end spells the parameter so.
        const path = api`api/v1/customer/homekeepers?exclude_homeekepers_on_address_id=${addressId}`;
        const [elsewhere, unblocked] = await Promise.all([this.http.get<BarePro[]>(path), this.unblocked()]);
        const here = prosAtProperty(unblocked, addressId).filter(
          ({ address_homekeeper_priorities: places }) =>
            !places.some((place) => place.service_type_id === serviceTypeId),
        );
        return [...elsewhere, ...here];
      },
    };
  }

  priorityList(serviceTypeId: number, addressId: number): QuerySource<ProPriorityList> {
    return {
      key: ['pros', 'priority-list', addressId, serviceTypeId],
      fetch: () =>
        this.http.get(
          api`api/v1/customer/addresses/${addressId}/homekeeper-list?service_type_id=${serviceTypeId}`,
        ),
      age: 0,
    };
  }

  /** The entries of all priority lists of these properties. */
  addressHomekeeperPriorities(addressIds: readonly number[]): QuerySource<ListedPriority[]> {
    const wish = { page: 1, per_page: 10_000, 'filters[address_ids]': addressIds };
    return {
      key: ['pros', 'priorities', addressIds.join()],
      fetch: () => this.http.get(api`api/v1/customer/address-homekeeper-priorities?${wish}`),
    };
  }

  detail(proId: number, addressId: number): QuerySource<ProDetail> {
    return {
      key: ['pros', 'detail', proId, addressId],
      fetch: () =>
        this.http.get(api`api/v1/customer/homekeepers/${proId}/addresses/${addressId}/details-page`),
      age: 0,
    };
  }

  /** The job limit and the autopay settings of a pro's team. */
  teamSettings(teamId: number): QuerySource<TeamSetting[]> {
    return {
      key: ['pros', 'team-settings', teamId],
      fetch: () => this.http.get(api`api/v1/customer/team-settings?team_id=${teamId}`),
    };
  }

  creditBalance(teamId: number, addressId?: number | null): QuerySource<ProCreditBalance> {
    const wish = { homekeeper_team_id: teamId, address_id: addressId };
    return {
      key: ['billing', 'pro', 'balance', teamId, addressId ?? null],
      fetch: () => this.http.get(api`api/v1/customer/billing/credit-balance?${wish}`),
    };
  }

  /** The payments to a private pro, at all properties or at some. */
  billingHistory(proId: number, addressIds: readonly number[] = []): QuerySource<BillingHistoryItem[]> {
    const wish = { homekeeper_id: proId, 'addresses[]': addressIds };
    return {
      key: ['billing', 'pro', 'history', proId, addressIds.join()],
      fetch: () => this.http.get(api`api/v1/customer/billing/private-detail-history?${wish}`),
    };
  }

  /** Empty, without a request, while the account has no property. */
  async getAllPros(): Promise<Pro[]> {
    return this.viewer.hasProperties() === false ? [] : this.queries.fetch(this.all);
  }

  async getAllProsByAddress(addressId: number): Promise<Pro[]> {
    return prosAtProperty(await this.queries.fetch(this.all), addressId);
  }

  async checkIfHasPrivatePro(): Promise<boolean> {
    return hasPrivatePro(await this.queries.fetch(this.all));
  }

  /** Whether the account has a marketplace pro, whatever the name says. */
  async checkIfHasNoPrivatePros(): Promise<boolean> {
    return hasMarketplacePro(await this.queries.fetch(this.all));
  }

  getPros(serviceTypeId: number, addressId: number): Promise<ProPriorityList> {
    return this.queries.fetch(this.priorityList(serviceTypeId, addressId));
  }

  getProDetail(proId: number, addressId: number): Promise<ProDetail> {
    return this.queries.fetch(this.detail(proId, addressId));
  }

  getServiceCategories(): Promise<ServiceCategory[]> {
    return this.queries.fetch(this.serviceCategories);
  }

  /** A page of the services that private pros offer. Lists of them are cached under `['pros', 'settings', …]`. */
  getAllProsSettings(
    perPage: number,
    page: number,
    filters: ProSettingsFilters = {},
  ): Promise<ListPage<ProServiceSetting>> {
    const wish = {
      'filters[only_private_homekeepers]': true,
      per_page: perPage,
      page,
      'filters[homekeeper_ids]': filters.homekeeper_ids,
      'filters[service_category_ids]': filters.service_category_ids,
      'filters[address_ids]': filters.address_ids,
    };
    return this.http.getPage(api`api/v1/customer/team-address-services?${wish}`);
  }

  addNewPro(payload: NewPro): Promise<BarePro> {
    return this.changed(this.http.post('api/v1/customer/homekeepers', payload));
  }

  async createManyPros(payload: { homekeepers: NewPro[] }): Promise<void> {
    await this.changed(this.http.post('api/v1/customer/homekeepers/create-many', payload));
  }

  async updateProInfo(proId: number, profile: ProContact): Promise<void> {
    await this.changed(
      this.http.put(api`api/v1/customer/homekeepers/${proId}`, { homekeeper_id: proId, profile }),
    );
  }

  async addExistingPros(payload: ProsOfCategory, addressId: number): Promise<void> {
    await this.changed(this.postExistingPros(payload, addressId));
  }

  /** Adds a pro to the lists of many properties, a few at a time. Resolves with the properties that got the pro. */
  async addToProperties(
    proId: number,
    serviceTypeId: number,
    addressIds: readonly number[],
  ): Promise<number[]> {
    const payload = { service_type_id: serviceTypeId, homekeeper_ids: [proId] };
    const waiting = addressIds.values();
    const added: number[] = [];
    const sendOneByOne = async () => {
      for (const id of waiting) {
        await this.postExistingPros(payload, id).then(
          () => added.push(id),
          () => undefined,
        );
      }
    };
    await Promise.all(Array.from({ length: ADDED_AT_ONCE }, sendOneByOne));
    // Reads the pros once, not after each property: their places make a long answer.
    this.queries.invalidate(['pros']);
    return added;
  }

  async removeProFromAddressList(addressId: number, payload: ProsOfCategory): Promise<void> {
    const path = api`api/v1/customer/addresses/${addressId}/homekeeper-list/inactivate-homekeepers`;
    await this.changed(this.http.put(path, payload));
  }

  async blacklistPro(proIds: readonly number[]): Promise<void> {
    await this.changed(this.http.post('api/v1/customer/blacklisted-homekeepers', { homekeeper_ids: proIds }));
  }

  async unblacklistPro(blockId: number): Promise<void> {
    await this.changed(this.http.post(api`api/v1/customer/blacklisted-homekeepers/${blockId}/inactivate`));
  }

  async updateAutoAssignSettings(
    payload: { ignore_homekeeper_availability: boolean },
    entryId: number,
  ): Promise<void> {
    await this.changed(this.http.put(api`api/v1/customer/address-homekeeper-priorities/${entryId}`, payload));
  }

  async setFindNewPros(payload: { settings: FindNewProsSetting[] }): Promise<void> {
    await this.changed(
      this.http.post('api/v1/customer/address-homekeeper-priorities/set-dynamic-sa', payload),
    );
  }

  /** Saves a whole list. Each member of a group is an entry of its own. */
  async updateProsPriorities(list: ProPriorityList, serviceTypeId: number, addressId: number): Promise<void> {
    const approved = filterApprovedGroup(list.approved, list.favorited);
    const body = { service_type_id: serviceTypeId, ...list, approved };
    await this.changed(this.http.put(api`api/v1/customer/addresses/${addressId}/homekeeper-list`, body));
  }

  /**
   * Switches the search for new pros on or off for a list. Rejects if the list can't be read; if the save fails, a
   * toast says so.
   */
  async moveProToCollection(
    addressId: number,
    serviceTypeId: number,
    allowsFindNewPros: boolean,
  ): Promise<void> {
    const list = await this.getPros(serviceTypeId, addressId);
    const moved = withSlotMoved(list, allowsFindNewPros ? 'approved' : 'blocked');
    const setting = { address_ids: [addressId], enabled: allowsFindNewPros, service_type_id: serviceTypeId };
    try {
      if (moved) await this.updateProsPriorities(moved, serviceTypeId, addressId);
      else await this.setFindNewPros({ settings: [setting] });
    } catch (error) {
      this.util.showError(errorMessage(error), 10_000);
    }
  }

  /** A `value` of -1 means no limit. */
  updateMaxJobs(setting: { team_id: number; value: number }): Promise<void> {
    return this.saveTeamSetting({ ...setting, key: 'max_scheduled_jobs_per_day' });
  }

  updateAutopaySettings(setting: TeamSetting & { key: `payment.${string}` }): Promise<void> {
    return this.saveTeamSetting(setting);
  }

  /** Sends the updates one after the other. A failure stops the rest, but what was sent stays. */
  async batchUpdateProSettings(...payloads: ProSettingsUpdate[]): Promise<void> {
    try {
      for (const payload of payloads) {
        await this.http.post('api/v1/customer/team-address-services/batch-update', payload);
      }
    } finally {
      this.queries.invalidate(['pros']);
    }
  }

  async sendPayment(payload: SendPaymentPayload, proId: number): Promise<void> {
    try {
      await this.http.post(api`api/v1/customer/homekeepers/${proId}/send-payment`, payload);
    } finally {
      // Reads anew after a refusal, too: the credit may have been spent elsewhere.
      this.queries.invalidate(['billing']);
    }
  }

  /** The preview does not depend on day, time and service. */
  getSendPaymentPreview(proId: number, payload: SendPaymentPayload): QuerySource<InvoicePaymentPreview> {
    return {
      key: ['payment-previews', 'pro', { ...payload, job: null }],
      fetch: () => this.http.ask(api`api/v1/customer/homekeepers/${proId}/send-payment-preview`, payload),
      keep: 0,
    };
  }

  private async unblocked(): Promise<Pro[]> {
    const [all, blocks] = await Promise.all([
      this.queries.fetch(this.all),
      this.queries.fetch(this.blacklisted),
    ]);
    return all.filter(({ id }) => !blocks.some(({ homekeeper }) => homekeeper?.id === id));
  }

  private postExistingPros(payload: ProsOfCategory, addressId: number): Promise<unknown> {
    return this.http.post(
      api`api/v1/customer/addresses/${addressId}/homekeeper-list/add-homekeepers`,
      payload,
    );
  }

  private async saveTeamSetting(setting: TeamSetting): Promise<void> {
    await this.http.put('api/v1/customer/team-settings', setting);
    this.queries.invalidate(this.teamSettings(setting.team_id).key);
  }

  private async changed<T>(write: Promise<T>): Promise<T> {
    const answer = await write;
    this.queries.invalidate(['pros']);
    return answer;
  }
}
