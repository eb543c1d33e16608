import { Component, effect, inject, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ProsService } from '~/pros/shared/pros-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

const SALES_CARDS = [
  {
    title: 'Manage Bookings',
    text: 'You and your Pro can reschedule, add checklists, notes, and more.',
    image: 'assets/img/calendar.svg',
  },
  {
    title: 'Collect Payment',
    text: 'Pros send invoices that you can easily pay in 1 tap.',
    image: 'assets/img/credit-card.svg',
  },
  {
    title: 'Use Your Pros or New Pros',
    text: "Request a job and we'll contact Pros in order of the priority you set.",
    image: 'assets/img/pros.svg',
  },
  {
    title: 'Easy & Free for Them',
    text: 'It takes just a few minutes for them to create an account and see your jobs.',
    image: 'assets/img/free.svg',
  },
];

/** Explains private pros to a customer who wants to give a job to one but has none yet. Parameter: `bookingId`. */
@Component({
  selector: 'app-why-add-private-pros-page',
  imports: [AlertComponent, ButtonComponent, ImageComponent, PageComponent, TextComponent, TranslatePipe],
  template: `
    <app-page title="No Private Pros Added" canGoBack padding="both">
      <div class="fields">
        <vesk-text class="text-center" mediumBody="Please add a private pro to assign this job." />
        <vesk-text
          class="text-center"
          markup
          secondaryBody="There's no action needed from them for you to assign them. If they choose, they can view and manage the job in their own app <i>VESK for Pros</i>."
        />
        <vesk-button class="primary full-width" text="Add & Assign Pro" [action]="goToAddPros" />
        <h2 class="title-inline text-center">{{ 'Why Add Pros?' | translate }}</h2>
        @for (card of salesCards; track card.title) {
          <vesk-alert>
            <vesk-image width="35" [src]="card.image" />
            <div>
              <h3 class="header-inline">{{ card.title | translate }}</h3>
              <vesk-text [secondaryBody]="card.text" />
            </div>
          </vesk-alert>
        }
      </div>
    </app-page>
  `,
  styles: `
    h2 {
      margin: 12px 0 0;
    }

    h3 {
      margin: 0 0 2px;
    }

    vesk-alert {
      display: flex;
      align-items: center;
      gap: 16px;
      padding: 16px;
    }
  `,
})
export class WhyAddPrivateProsPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly pros = inject(ProsService);
  private readonly assignable = query(() => this.pros.assignable);

  protected readonly salesCards = SALES_CARDS;
  protected readonly goToAddPros = () =>
    this.panel.navigateTo('add-pro', { cameFromAssignPro: true, bookingId: this.params.get('bookingId') });

  constructor() {
    // Closes the page once there is a private pro to assign.
    effect(() => {
      if (this.assignable.data()?.length) untracked(() => void this.panel.leavePage(this.params));
    });
  }
}
