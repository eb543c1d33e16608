import { Component, inject, signal } from '@angular/core';
import { Steps } from '~/core/data/steps';
import { LoadingStateService } from '~/core/loading/loading-state-service';
import { PageParams } from '~/core/navigation/page-params';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { leavingToProperty, requireParams } from '../rooms/leaving';
import type { NewMapRequest, Point } from './address-map-request';
import { GenomeMapsService } from './genome-maps-service';
import { ScannerComponent } from './scanner-component';
import { StepCardComponent } from './step-card-component';

/** Records a tour of the home, or skips it, and requests the map. Parameters: `addressId`, `mapUrl`, `lotCoordinates`. */
@Component({
  selector: 'app-property-scanning-page',
  imports: [
    ButtonComponent,
    ErrorMessageComponent,
    ScannerComponent,
    ScrollWrapperComponent,
    StepCardComponent,
    TextComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  template: `
    <vesk-top-nav title="Scan Your Property" canGoBack [innerBack]="isRecordingStep() ? stepBack : null" />
    <app-scroll-wrapper>
      <vesk-wrapper class="extra-top-padding">
        <div class="fields">
          <vesk-error-message [text]="errorMessage()" />
          @if (isRecordingStep()) {
            <app-scanner (videoUrl)="submit($event)" />
          } @else {
            <app-step-card header="Scan Interior of Your Property" picture="assets/svg/videocam.svg">
              <vesk-text
                secondaryBody="You record a video tour and our AI will analyze it to build a map of your home."
              />
              <vesk-text
                secondaryBody="Just walk around like you are giving a quick tour to a friend, talking about what is shown in the video."
              />
              <vesk-text secondaryBody="Then, we will do the rest." />
            </app-step-card>
            <vesk-button class="primary full-width" text="Next" [action]="recordVideo" />
            <vesk-button class="secondary full-width" text="Skip This" [action]="skip" />
          }
        </div>
      </vesk-wrapper>
    </app-scroll-wrapper>
  `,
})
export class PropertyScanningPage {
  private readonly params = inject(PageParams);
  private readonly genomeMaps = inject(GenomeMapsService);
  private readonly loadingState = inject(LoadingStateService);
  private readonly util = inject(UtilService);
  private readonly leave = leavingToProperty();
  private readonly steps = new Steps();

  protected readonly isRecordingStep = signal(false);
  protected readonly errorMessage = signal('');

  constructor() {
    requireParams('addressId', 'mapUrl', 'lotCoordinates');
  }

  protected readonly recordVideo = () => this.isRecordingStep.set(true);
  protected readonly skip = () => this.submit('');

  /** The camera's back arrow opens the step on which the tour can be skipped. */
  protected readonly stepBack = () => this.isRecordingStep.set(false);

  protected readonly submit = pressAction(async (videoUrl: string) => {
    // Blocks all buttons meanwhile, also the camera's.
    await this.loadingState.run(async () => {
      await this.request(videoUrl);
      this.util.showSuccess(
        'Scan Complete! This can take 72 hours or more to analyze, depending on factors like how busy the queue. You will get a notification when it is done.',
        10_000,
      );
      await this.leave();
    });
  }, this.errorMessage);

  private request(videoUrl: string): Promise<unknown> {
    const request: NewMapRequest = {
      address_id: Number(this.params.get('addressId')),
      house_floor_count: 1,
      satellite_image_s3_url: this.params.get<string>('mapUrl') ?? '',
      lot_outline_points: this.params.get<Point[]>('lotCoordinates') ?? [],
      house_tour_video_s3_url: videoUrl,
    };
    return this.steps.create(
      `request ${videoUrl}`,
      () => this.genomeMaps.submitMapRequest(request),
      async () =>
        (await this.genomeMaps.checkMapRequests(request.address_id)).find(
          (sent) =>
            sent.satellite_image_s3_url === request.satellite_image_s3_url &&
            sent.house_tour_video_s3_url === videoUrl,
        ),
    );
  }
}
