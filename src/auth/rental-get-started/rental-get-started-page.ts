import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, viewChild } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { VideoComponent } from '~/ui-kit/layout/video/video-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';

/** Welcomes new hosts, who can let us set things up, look around or book at once. */
@Component({
  selector: 'app-rental-get-started-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    ImageComponent,
    NgTemplateOutlet,
    RowComponent,
    ScrollWrapperComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    VideoComponent,
    WrapperComponent,
  ],
  templateUrl: './rental-get-started-page.html',
  styleUrl: './rental-get-started-page.scss',
})
export class RentalGetStartedPage {
  private readonly util = inject(UtilService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly player = viewChild(VideoComponent);
  protected readonly windowService = inject(WindowService);

  protected readonly video = environment.welcome_video_url;
  protected readonly ways = [
    {
      header: 'Schedule a Set Up Call (Recommended)',
      helper: 'Getting your cleaning & maintenance set up right is hard. Our team can do it for you, free!',
      image: 'assets/img/calendar.svg',
      open: () => this.util.openUrl(`${environment.web_site}/demo`),
      isOffered: !!environment.web_site,
    },
    {
      header: 'View App',
      helper: 'Book cleanings & inspections, create checklists, integrate AirBnB + more.',
      image: 'assets/img/app.svg',
      open: () => this.addProperty({ cameFromRentalOnboardingViewApp: true }),
      isOffered: true,
    },
    {
      header: 'Book Instantly',
      helper: 'Find a pro online. We recommend talking to sales first but you can book now.',
      image: 'assets/img/book-job.svg',
      open: () => this.addProperty(),
      isOffered: true,
    },
  ].filter((way) => way.isOffered);
  protected readonly reasons = [
    {
      header: 'Make Cleaning & Maintenance Easy',
      helper:
        'Use automations to book cleanings, inspections, handymen etc. on demand or around your guest schedule.',
      image: 'assets/svg/calendar.svg',
    },
    {
      header: 'Use Your Pros or Find New Ones',
      helper: 'Set your preferences, and have us do the scheduling. We can even help find new pros.',
      image: 'assets/svg/people.svg',
    },
    {
      header: 'Human-in-the-loop Tasks',
      helper:
        'VESK Concierge can perform tasks automatically based on your workflows. Less expensive than hiring.',
      image: 'assets/img/concierge.svg',
    },
    {
      header: 'Integrate Your Tools',
      helper: 'VESK supports all popular property management tools.',
      image: 'assets/img/integrate.svg',
    },
  ];

  private async addProperty(values = {}): Promise<void> {
    this.player()?.pause();
    await this.navCtrl.navigateForward('add-first-property/rental', values);
  }
}
