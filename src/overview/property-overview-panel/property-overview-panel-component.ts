import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  model,
  output,
} from '@angular/core';
import { ChatOpener } from '~/ai/shared/chat-opener';
import { SaveProgressComponent } from '~/auth/shared/save-progress-component';
import { PageFinder } from '~/core/navigation/page-finder';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { Address } from '~/models/address';
import { propertyTitle } from '~/properties/shared/property-names';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { BadgeComponent } from '~/ui-kit/layout/badge/badge-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { HouseFactsComponent } from '../house-facts/house-facts-component';
import { LocationCardComponent } from '../location/location-card-component';
import type { LocationKind } from '../location/location-kind';
import { OverviewRecords } from '../overview-records';
import { type Opener, PropertyActions } from '../property-actions';
import { SelectedProperty } from '../selected-property';
import { StatusFieldsComponent } from '../status-fields/status-fields-component';
import { TimelineComponent } from '../timeline/timeline-component';

/** One property in detail: how things stand, what was and what is to come. */
@Component({
  selector: 'app-property-overview-panel',
  imports: [
    BadgeComponent,
    ButtonComponent,
    CardComponent,
    ImageComponent,
    HouseFactsComponent,
    LoadErrorComponent,
    LocationCardComponent,
    SaveProgressComponent,
    SmallButtonComponent,
    StatusFieldsComponent,
    TimelineComponent,
    TranslatePipe,
  ],
  templateUrl: './property-overview-panel-component.html',
  styleUrl: './property-overview-panel-component.scss',
  providers: [SelectedProperty],
  host: { tabindex: '-1' },
})
export class PropertyOverviewPanelComponent {
  private readonly actions = inject(PropertyActions);
  private readonly chat = inject(ChatOpener);
  protected readonly pages = inject(PageFinder);

  /** In an example, nothing can be changed or opened. */
  protected readonly isExample = inject(OverviewRecords).isExample;
  protected readonly selected = inject(SelectedProperty);
  protected readonly isRental = inject(Viewer).isRental;

  readonly property = input.required<Address>();
  /** The label of the way back; null if there is nothing to go back to. */
  readonly backLabel = input<string | null>(null);
  /** The kind of location facts that is open. */
  readonly locationKind = model<LocationKind | null>(null);
  readonly closed = output();
  readonly addPressed = output();

  protected readonly name = computed(() => propertyTitle(this.property()));
  protected readonly place = computed(() => {
    const { address1, address2, city } = this.property();
    return [[address1, address2].filter(Boolean).join(' '), city].filter(Boolean).join(', ');
  });

  constructor() {
    // Takes the focus if the pressed line is now hidden with its list.
    const isFocusLost = !!document.activeElement?.closest('[hidden]');
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    if (isFocusLost) afterNextRender(() => element.focus({ preventScroll: true }));
  }

  protected readonly edit = computed(() => this.leadTo(this.actions.edit(this.property())));
  protected readonly book = computed(() => this.leadTo(this.actions.book(this.property())));
  protected readonly logJob = computed(() => {
    const request = translate('I need to log a job that was completed at {name}.', { name: this.name() });
    return this.leadTo(() => this.chat.ask(request));
  });

  private leadTo(opener: Opener): Opener {
    return this.isExample() ? null : opener;
  }
}
