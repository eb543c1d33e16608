import { Component } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { SampleTableComponent } from './sample-table-component';
import { TourFrameComponent } from './tour-frame-component';

/** The campaigns of the sample portal. Its button does nothing. */
@Component({
  selector: 'app-employer-campaign-lite-page',
  imports: [ButtonComponent, SampleTableComponent, TourFrameComponent, TranslatePipe],
  template: `
    <app-tour-frame heading="Campaigns">
      <p class="text-center supporting">{{ 'Set up your campaigns.' | translate }}</p>
      <app-sample-table [columns]="columns" [texts]="rows" />
      <div class="centred"><vesk-button class="primary" type="button" text="New Campaign" /></div>
      <p class="text-center supporting">
        {{ 'Talk to your account manager about starting a new campaign.' | translate }}
      </p>
    </app-tour-frame>
  `,
  styleUrl: '../employer-page.scss',
})
export class EmployerCampaignLitePage {
  protected readonly columns = [
    'Campaign Name',
    'Frequency',
    'Amount/Employee',
    'Employees',
    'Amount',
    'Groups',
  ];
  protected readonly rows = [
    ['Monthly Janitorial', 'Monthly', '$70', '900', '$63,000', 'Full-Time Only'],
    ['One-Time Boost Campaign', 'One Time', '$100', '1,200', '$120,000', 'All Employees'],
  ];
}
