import { Component, inject, input } from '@angular/core';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import type { ShareJobParams } from '../share-job/shared-job-card';

@Component({
  selector: 'app-share-job-card',
  imports: [CardButtonComponent, CardComponent, ImageComponent, TextComponent],
  template: `
    <vesk-card class="card-button-only subtle-zoom">
      <vesk-card-button (action)="goToShareJobPage()">
        <span class="line">
          <vesk-image class="header-size" src="assets/img/paper-plane.svg" />
          <vesk-text header="Share Job Link" />
        </span>
      </vesk-card-button>
    </vesk-card>
  `,
  styleUrl: './_section.scss',
})
export class ShareJobCardComponent {
  private readonly panel = inject(RightSidePanelService);

  readonly jobId = input.required<number>();

  protected goToShareJobPage(): void {
    void this.panel.navigateTo('share-job', {
      jobId: this.jobId(),
      isPastJobLink: true,
    } satisfies ShareJobParams);
  }
}
