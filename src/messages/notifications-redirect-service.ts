import { Injectable, inject } from '@angular/core';
import { billPath } from '~/bills/shared/bill-path';
import { InvoicesService } from '~/bills/shared/invoices-service';
import { ProposalsService } from '~/bills/shared/proposals-service';
import { BookingService } from '~/booking/shared/booking-service';
import { ConciergeApiService } from '~/concierge/shared/concierge-api-service';
import { QueryClient } from '~/core/data/query-client';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { overviewPath } from '~/core/navigation/overview-path';
import { camelToSnakeCase } from '~/core/util/snake-case';
import { UtilService } from '~/core/util/util-service';
import { isPastProgress, jobPath } from '~/schedule/shared/job-path';
import { findCounteredId } from '~/schedule/shared/pro-request/opened-pro-request';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CommunicationService } from './shared/communication-service';
import { isFromConcierge, type NotificationTarget } from './shared/notification-target';

const BACK_PAGE = 'notification-center';
const ERROR_MS = 10_000;

/** Our own name: the concierge's notifications name no page, only the kind of conversation. */
const CONCIERGE_PAGE = 'concierge_page';

const COUNTERED = 'customer-to-homekeeper-availability-request-countered';

/** The targets that open something. */
const WITH_PAGE = [
  'chat_page',
  'home_page',
  'address_page',
  'customer_booking_page',
  'job_page',
  'invoice_page',
  'proposal_page',
  'homekeeper_page',
  'guest_reservation_source_page',
  'workflow_page',
  'billing_page',
  CONCIERGE_PAGE,
];

/** Opens what a pressed notification is about, on the phone or in the list of notifications. */
@Injectable({ providedIn: 'root' })
export class NotificationsRedirectService {
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly bookings = inject(BookingService);
  private readonly communication = inject(CommunicationService);
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly invoices = inject(InvoicesService);
  private readonly proposals = inject(ProposalsService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly util = inject(UtilService);

  hasPage(target: NotificationTarget): boolean {
    return WITH_PAGE.includes(pageOf(target));
  }

  /** A target without a page of its own opens nothing. */
  async redirectToPage(target: NotificationTarget): Promise<void> {
    const { data } = target;
    const name = pageOf(target);
    try {
      switch (name) {
        case 'chat_page':
          await this.openChat(data);
          break;
        case 'home_page':
          await this.navCtrl.navigateRoot('overview');
          break;
        case 'address_page':
          await this.openProperty(data);
          break;
        case 'customer_booking_page':
        case 'job_page':
          await this.openJob(data);
          break;
        case 'invoice_page':
          await this.openBill(data);
          break;
        case 'proposal_page':
          await this.openProposal();
          break;
        case 'homekeeper_page':
          await this.panel.navigateTo(data.homekeeper_id ? `my-pro/${data.homekeeper_id}` : 'my-pros');
          break;
        case 'guest_reservation_source_page':
          if (!data.guest_reservation_id) await this.panel.navigateTo('active-integrations');
          else await this.panel.navigateTo('reservation', { reservationId: data.guest_reservation_id });
          break;
        case 'workflow_page':
          await this.panel.navigateTo(`automations/workflow/${data.workflow_id}`);
          break;
        case 'billing_page':
          await this.panel.navigateTo('billing-history');
          break;
        case CONCIERGE_PAGE:
          await this.openConcierge(data);
          break;
      }
    } catch (error) {
      this.util.showError(errorMessage(error), ERROR_MS);
      // If a bill cannot be read, the person stays where they are.
      if (name !== 'invoice_page') await this.navCtrl.navigateRoot('overview');
    }
  }

  private async openChat({ chat_room_key = '', notification }: NotificationTarget['data']): Promise<void> {
    // The conversation opens even if it cannot be marked as read.
    this.communication.markMessagesAsRead([chat_room_key]).catch(() => undefined);
    await this.panel.navigateTo('message-thread', {
      backPage: BACK_PAGE,
      chatRoomKey: chat_room_key,
      cameFromNotificationsPage: true,
      pageTitle: senderIn(notification?.title),
    });
  }

  private async openJob({ booking_id = 0, job_progress = '' }: NotificationTarget['data']): Promise<void> {
    const { address_id: addressId, current_job: job } = await this.bookings.getBookingDetail(booking_id);
    const isPast = isPastProgress(job_progress);
    await this.panel.navigateTo(jobPath({ id: job.id, addressId, isPrivate: job.is_private, isPast }), {
      jobId: job.id,
      addressId,
      backPage: BACK_PAGE,
    });
  }

  /** If the notification says that a pro has proposed other times, opens the request for them instead. */
  private async openProperty({ address_id = 0, notification }: NotificationTarget['data']): Promise<void> {
    if (notification?.template_key === COUNTERED) {
      const cards = await this.queries.fetch(this.schedule.fullCards(address_id), 0);
      const availabilityRequestId = findCounteredId(cards);
      if (availabilityRequestId)
        return this.panel.navigateTo('request-pro-counter', { availabilityRequestId, addressId: address_id });
    }
    await this.navCtrl.navigateForward(overviewPath(address_id));
  }

  /** The notification names no proposal, so if there are several, the person chooses. */
  private async openProposal(): Promise<void> {
    const [proposal, ...more] = await this.queries.fetch(this.proposals.getProposals('pending'), 0);
    if (proposal && !more.length) await this.panel.navigateTo(`proposal/${proposal.uuid}`);
    else await this.panel.navigateTo(`proposals/${proposal ? 'pending' : 'accepted'}`);
  }

  private async openBill({ invoice_id = 0 }: NotificationTarget['data']): Promise<void> {
    const invoice = await this.invoices.getInvoiceById(invoice_id);
    await this.panel.navigateTo(billPath(invoice));
  }

  /** Opens the request that was answered, or all requests if the notification does not tell which. */
  private async openConcierge({ concierge_item_id: id }: NotificationTarget['data']): Promise<void> {
    if (!id) return this.panel.navigateTo('concierge');
    const { type } = await this.queries.fetch(this.conciergeApi.getConciergeItemById(id));
    if (type.startsWith('upsell.')) await this.panel.navigateTo('add-upsell', { editingUpsellId: id });
    else await this.panel.navigateTo('concierge-items', { type, selectedItem: id });
  }
}

function pageOf({ name, data }: NotificationTarget): string {
  return isFromConcierge(data) ? CONCIERGE_PAGE : camelToSnakeCase(name);
}

/** Titles read "Rosa Delgado: Hello" or "New message from Rosa Delgado". */
function senderIn(title: string | undefined): string | undefined {
  if (!title) return undefined;
  return title.includes(':') ? title.split(':')[0] : (title.split(' ').at(-2) ?? title);
}
