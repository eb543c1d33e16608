/*
 * Gathers what is needed to call or text the pros of a job through a chain of dependent reads. The
 * job gives the address and id with which its card is read, and the card's id, once the customer's
 * own phone number is known, gives the contact data. `pros` turns that data into rows with phone
 * and message links, while `awaited` names the read that still holds the page up. An effect
 * watches the settings on the side and sends a customer without a phone number to the contact info
 * page.
 */
import { Component, computed, effect, inject, untracked } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { displayLanguage } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { JobPro } from '~/models/job-pro';
import { telAddress } from '~/schedule/shared/dial';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { TelephonePipe } from '~/ui-kit/layout/pipes/telephone-pipe';
import { openedJob } from '../help/opened-job';
import { mayReportNoShow } from '../no-show-rule';

/** Calls and texts the pros of a job through their temporary numbers. Parameter: `jobId`. */
@Component({
  selector: 'app-contact-pro-page',
  imports: [
    CardComponent,
    DividerComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    TelephonePipe,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './contact-pro-page.html',
  styles: `
    p {
      margin: 0;
    }
    .pro,
    a {
      display: flex;
      align-items: center;
      gap: 8px;
    }
    b {
      flex: 1;
      overflow-wrap: anywhere;
    }
    a {
      min-height: 44px;
      padding: 0 4px;
      color: var(--vesk-accent);
    }
  `,
})
export class ContactProPage {
  private readonly client = inject(ClientService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly schedule = inject(ScheduleService);
  private readonly util = inject(UtilService);
  private readonly wayToSchedule = inject(WayToSchedule);
  protected readonly windowService = inject(WindowService);

  // Not translated: "Text" is translated as a noun, and only English uses it for sending a message.
  protected readonly smsLabel = computed(() => (displayLanguage() === 'en' ? 'Text' : 'SMS'));

  private readonly settings = query(() => this.client.settings);
  protected readonly phone = computed(() => this.settings.data()?.profile.phone);
  private readonly job = openedJob('overview');
  /**
   * Gives null until the job has loaded. Reading the job's signal here makes the query follow it,
   * so no separate trigger is needed.
   */
  private readonly cards = query(() => {
    const job = this.job.data()?.job;
    return job ? this.schedule.jobCardsMinimum(job.address_id, [job.id]) : null;
  });
  /**
   * Needs the job, its first card and a phone number on file. Without the number the contact data
   * is not requested at all, and the effect in the constructor moves the customer on instead.
   */
  private readonly contact = query(() => {
    const [job, card] = [this.job.data()?.job, this.cards.data()?.[0]];
    return job && card && this.phone() ? this.schedule.contactData(job.address_id, card.id) : null;
  });
  /** The first data that the page still waits for. A cancelled job has no card, and nobody to contact. */
  protected readonly awaited = computed(() =>
    [this.settings, this.job, this.cards, ...(this.cards.data()?.length ? [this.contact] : [])].find(
      (read) => read.data() === undefined,
    ),
  );
  /**
   * An empty list until the contact data arrives, so `isEarly` is false in the meantime.
   */
  protected readonly pros = computed(() =>
    (this.contact.data()?.homekeepers ?? []).map((pro) => {
      const tel = telAddress(pro.masked_phone_number);
      return { ...pro, tel, sms: tel?.replace('tel:', 'sms://') };
    }),
  );
  /**
   * One pro whose buttons are withheld is enough to make this true for the whole page.
   */
  protected readonly isEarly = computed(() => this.pros().some((pro) => !pro.show_contact_buttons));

  constructor() {
    effect(() => {
      // Waits until no fetch is running, because stored settings may lack a number that the fresh
      // ones have. Acting on the stored copy would send a customer away who has just added a
      // phone.
      if (this.settings.data() && !this.settings.fetching() && !this.phone())
        untracked(() => this.goToAddPhonePage());
    });
  }

  /**
   * The rule is checked against the job's local start time and the time zone of its address, not
   * that of the device. If it allows the report, the return skips the message and the schedule
   * below.
   */
  protected async markNoShow({ id, first_name }: JobPro): Promise<void> {
    const detail = this.job.data();
    if (detail && mayReportNoShow(detail.job.start_datetime_local, detail.address.timezone)) {
      const jobId = detail.job.id;
      return this.panel.navigateTo('pro-did-not-show-up', { proName: first_name, hkId: id, jobId });
    }
    this.util.showError(
      'Please Wait to Mark No Show. Pros typically ask for a 30 minute buffer for unexpected delays. Please wait until 20 minutes after start time before reporting them as a no show.',
    );
    // Reached when the report is too early, and also when the job has not loaded.
    await this.wayToSchedule.open();
  }

  protected goToEditContactInfo(): Promise<void> {
    return this.panel.navigateTo('contact-info');
  }

  /**
   * Replaces this page rather than opening another on top, as this page has nothing to show
   * without a number.
   */
  private goToAddPhonePage(): void {
    this.util.showError(
      "Please add a phone number. You cannot contact your Pro and they cannot contact you because you don't have a phone number on file.",
    );
    void this.panel.replacePage(this.params, 'contact-info');
  }
}
