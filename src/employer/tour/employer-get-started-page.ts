import { Component, inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { isSamplePortal } from './is-sample-portal';
import { TourFrameComponent } from './tour-frame-component';

interface Step {
  icon: string;
  header: string;
  body: string;
  /** The path of the page that the step opens, as in the sample portal. */
  path: string;
  methods?: { name: string; text: string }[];
}

const STEPS: Step[] = [
  {
    icon: 'assets/img/integration.svg',
    header: 'Step 1: HRIS Integration',
    body: 'Choose your integration (optional) or give a list to us.',
    path: 'employer-integrations',
  },
  {
    icon: 'assets/img/budget.svg',
    header: 'Step 2: Pick Campaign Budget & Distribution',
    body: 'Decide how much you want to spend on the campaign, and pick your preferred method of distributing the cleaning credits:',
    path: 'employer-campaign',
    methods: [
      {
        name: 'Per-Employee (most common)',
        text: 'This can be set one time, monthly, quarterly, or annually. For example, you can give employees a $100/month budget. Set restrictions, such as 30 hours a week or remote only. You define your rules, and we help ensure its administered right. Credits are sent directly to employees which they can use right away. Once they link it to their VESK account, the credit automatically gets added.',
      },
      {
        name: 'Custom Campaign',
        text: 'You can control the increments of the credits, and budget them out. For example, you can generate credits of $1,000 for 2 employees and $100 for 20 employees. To do this, you let us know how you want things done, and we will send you codes with the amount you specify, to be used by your employees.',
      },
    ],
  },
  {
    icon: 'assets/img/paper-plane.svg',
    header: 'Step 3: Invoice & Start Campaign',
    body: 'We send you an invoice, pay it via ACH or wire transfer, then your campaign will start.',
    path: 'employer-campaign',
  },
  {
    icon: 'assets/img/bag.svg',
    header: 'Step 4: Tracking Tax Benefit Compliance',
    body: 'If you are giving this as a tax advantaged benefit, then with each employee we make it easy for them to specify which of their space is for work. We ensure its clear on receipts which of the benefit was for workplace janitorial purposes, this should be 100% tax deductible and pre-tax for your employees. Talk to your tax advisor for more questions.',
    path: 'employer-campaign',
  },
  {
    icon: 'assets/img/report.svg',
    header: 'Step 5: Reporting & Compliance',
    body: 'Generate reports both for benefit usage and accounting purposes. We offer a wide range of reports, custom to your needs.',
    path: 'employer-campaign',
  },
];

/** The employer programme in five steps. Each opens a page of the same portal, sample or live. */
@Component({
  selector: 'app-employer-get-started-page',
  imports: [CardButtonComponent, CardComponent, ImageComponent, TourFrameComponent, TranslatePipe],
  templateUrl: './employer-get-started-page.html',
  styleUrls: ['../employer-page.scss', './employer-get-started-page.scss'],
})
export class EmployerGetStartedPage {
  private readonly navCtrl = inject(CustomNavController);
  private readonly isSample = isSamplePortal();

  protected readonly steps = STEPS;

  protected async goToPage(path: string): Promise<void> {
    await this.navCtrl.navigateForward(this.isSample ? path : `${path}/${path}`);
  }
}
