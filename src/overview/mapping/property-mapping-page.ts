import { Component, computed, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { requireParams } from '../rooms/leaving';
import type { Point } from './address-map-request';
import { LotOutlineComponent } from './lot-outline-component';
import { StepCardComponent } from './step-card-component';

/** Asks for the lot's outline on the satellite picture. Parameters: `addressId`, and `mapUrl` of the stored picture. */
@Component({
  selector: 'app-property-mapping-page',
  imports: [
    ButtonComponent,
    ErrorMessageComponent,
    FormDirective,
    LotOutlineComponent,
    PageComponent,
    StepCardComponent,
    TextComponent,
  ],
  template: `
    <app-page title="Scan Your Property" canGoBack>
      @if (mapUrl) {
        <form class="fields" [veskForm]="submission">
          <app-step-card header="Select Your Lot" picture="assets/svg/navigate-circle.svg">
            @if (isMobile) {
              <vesk-text secondaryBody="First, tap a corner of your lot and drag to the next one." />
              <vesk-text secondaryBody="Once the first line is created, tap each corner of your lot." />
              <vesk-text
                markup
                secondaryBody="To finish, <u><b>tap the screen and hold</b></u> on the last remaining corner."
              />
            } @else {
              <vesk-text secondaryBody="First, click a corner of your lot and drag to the next one." />
              <vesk-text secondaryBody="Once the first line is created, click each corner of your lot." />
              <vesk-text
                markup
                secondaryBody="To finish the selection, <u><b>double click</b></u> the last remaining corner."
              />
            }
            <app-lot-outline [src]="mapUrl" [outline]="outline()" (drawn)="keep($event)" />
          </app-step-card>
          <!-- Stands below the picture, which must not move under the hand. -->
          <vesk-error-message [text]="submission.error()" />
          <vesk-button
            class="primary full-width"
            text="Looks Good"
            [disabled]="!outline().length"
            [action]="submitSelection"
          />
          <vesk-button
            class="secondary full-width"
            text="Retry"
            [disabled]="!outline().length"
            [action]="resetAnnotations"
          />
        </form>
      }
    </app-page>
  `,
  styles: `
    /* The message mentions the buttons below it, so it scrolls into sight with them. */
    vesk-error-message {
      scroll-margin-bottom: 120px;
    }
  `,
})
export class PropertyMappingPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);

  protected readonly mapUrl = requireParams('addressId', 'mapUrl') && this.params.get<string>('mapUrl');
  protected readonly isMobile = matchMedia('(pointer: coarse)').matches;
  protected readonly outline = computed(() => this.params.get<Point[]>('outline') ?? []);
  /** Has no fields: only the error about the outline. */
  protected readonly submission = new Submission(new FormGroup({}));

  protected keep(outline: Point[]): void {
    if (this.outline().length) {
      this.submission.error.set(
        'You may only have one lot selection. Use Retry if you think your current selection is inaccurate.',
      );
      return;
    }
    this.submission.error.set('');
    this.params.set({ outline });
  }

  protected readonly resetAnnotations = () => {
    this.params.set({ outline: undefined });
    this.submission.error.set('');
  };

  protected readonly submitSelection = async () => {
    const lotCoordinates = this.outline().map((point) => point.map(Math.trunc));
    if (lotCoordinates.length < 3) {
      this.resetAnnotations();
      this.submission.error.set(
        'You may only have one Lot Selection, use Retry if you think your current selection is inaccurate.',
      );
      return;
    }
    const addressId = this.params.get('addressId');
    await this.panel.navigateTo('property-scanning', { addressId, mapUrl: this.mapUrl, lotCoordinates });
  };
}
