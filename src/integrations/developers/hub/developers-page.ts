import { Component, computed, inject, signal } from '@angular/core';
import { SignUpState } from '~/auth/shared/sign-up-state';
import { query } from '~/core/data/query';
import { environment } from '~/core/environment/environment';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { ListItemComponent } from '~/ui-kit/layout/list-item/list-item-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { DevelopersService } from '../developers-service';

const INTRO = [
  {
    image: 'assets/svg/code-slash-outline.svg',
    header: 'Free Cleaning & Home Service API',
    body: 'VESK makes it easy to book cleaning or maintenance pros via our API, then manage or track those jobs. Use VESK with your existing pros or we can help you find one with our Find New Pro workflows. The API is for internal use (e.g. property managers) or for end users of your product (e.g. property management software). Most people use it for free!',
  },
  {
    image: 'assets/svg/people-outline.svg',
    header: 'Request Bookings With Any Pro',
    body: 'Define your job request and send to your priority list. Your top priority pro will get the first chance to accept, followed by your next priority and so on.',
  },
  {
    image: 'assets/svg/checkbox-outline.svg',
    header: 'Customize the Job with Checklists',
    body: 'Use the API to assign checklists to your jobs.',
  },
  {
    image: 'assets/svg/notifications-outline.svg',
    header: 'Get Job Updates with Webhooks',
    body: 'Use webhooks to get alerts of things like jobs being scheduled, accepted, or completed.',
  },
];

interface Row {
  icon: string;
  label: string;
  open: () => unknown;
}

/** Explains the API until the developer features are on. Then it links to keys, webhooks, logs and help. */
@Component({
  selector: 'app-developers-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    ImageComponent,
    ListItemComponent,
    LoadErrorComponent,
    PageComponent,
    TranslatePipe,
  ],
  templateUrl: './developers-page.html',
  styleUrl: './developers-page.scss',
})
export class DevelopersPage {
  protected readonly viewer = inject(Viewer);
  private readonly developers = inject(DevelopersService);
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);
  protected readonly window = inject(WindowService);

  private readonly hasJustSignedUp = inject(SignUpState).takeOrigin('cameFromDeveloperSelfBooking');

  protected readonly intro = INTRO;
  protected readonly isEnabled = query(() => this.developers.isEnabled);
  protected readonly error = signal('');

  protected readonly cards = computed(() =>
    [
      {
        header: 'Developers',
        body: 'Use the VESK API with your application.',
        rows: [
          ...(this.viewer.isAdmin() ? [this.inPanel('key-outline', 'API Keys', 'api-keys')] : []),
          this.inPanel('link-outline', 'Webhooks', 'webhooks'),
          ...this.outside(
            'information-circle-outline',
            'Documentation',
            environment.help_center,
            'developers',
          ),
          ...(this.viewer.isAdmin() ? [this.inPanel('reader-outline', 'Logs', 'logs')] : []),
        ],
      },
      {
        header: 'Need Help?',
        rows: [
          ...this.outside(
            'headset-outline',
            'Schedule a Developer Support Call',
            environment.web_site,
            '/schedule-api-support',
          ),
          ...this.outside('send-outline', 'Send Us an Email', environment.help_center, 'vesk-concierge'),
        ],
      },
      {
        header: 'Check Out Other Features',
        rows:
          this.hasJustSignedUp && !this.window.isDesktopRes
            ? [
                this.forward('checkbox-outline', 'Checklists', 'to-dos'),
                this.forward('calendar-outline', 'Book a Job Instantly', 'schedule'),
                this.forward('person-add-outline', 'Add a Pro', 'job-request-workflows'),
              ]
            : [],
      },
    ].filter(({ rows }) => rows.length),
  );

  protected readonly enableDeveloperFeatures = pressAction(async () => {
    await this.developers.enable();
    await this.panel.replacePage(this.params, 'success', {
      header: 'Developer Features Enabled',
      body: '',
      buttonText: 'Ok',
      buttonRoute: 'more',
    });
  }, this.error);

  private inPanel(icon: string, label: string, path: string): Row {
    return { icon, label, open: () => this.panel.navigateTo(path) };
  }

  private forward(icon: string, label: string, path: string): Row {
    return { icon, label, open: () => this.navCtrl.navigateForward(path) };
  }

  /** The row for an outside site, if the deployment has it. */
  private outside(icon: string, label: string, site: string, path: string): Row[] {
    return site ? [{ icon, label, open: () => this.util.openUrl(`${site}${path}`) }] : [];
  }
}
