import { afterNextRender, Component, computed, ElementRef, inject, input, output } from '@angular/core';
import { buildAddressName } from '~/properties/property-names';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { Address } from '~/models/address';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { BadgeComponent } from '~/ui-kit/layout/badge/badge-component';
import { ListItemComponent } from '~/ui-kit/layout/list-item/list-item-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { TagComponent } from '~/ui-kit/layout/tag/tag-component';
import { HouseFactsComponent } from '../house-facts/house-facts-component';
import { LocationCardComponent } from '../location/location-card-component';
import { OverviewRecords } from '../overview-records';
import { type Opener, PropertyActions } from '../property-actions';
import type { AttentionLine } from '../property-summary';
import { SelectedProperty } from '../selected-property';

const ICONS: Record<AttentionLine['kind'], string> = {
  cleaning: 'assets/svg/sparkles.svg',
  issue: 'assets/svg/construct.svg',
  inventory: 'assets/svg/cube.svg',
  bills: 'assets/svg/receipt.svg',
  maintenance: 'assets/svg/calendar.svg',
};

/** One property in detail: its jobs, what is wrong, who stays there, what was and what is to come. */
@Component({
  selector: 'app-property-overview-panel',
  imports: [
    BadgeComponent,
    ButtonComponent,
    CardComponent,
    ImageComponent,
    HouseFactsComponent,
    ListItemComponent,
    LoadErrorComponent,
    LocationCardComponent,
    SmallButtonComponent,
    TagComponent,
    TranslatePipe,
  ],
  templateUrl: './property-overview-panel-component.html',
  styleUrl: './property-overview-panel-component.scss',
  providers: [SelectedProperty],
  host: { tabindex: '-1' },
})
export class PropertyOverviewPanelComponent {
  protected readonly actions = inject(PropertyActions);

  /** Nothing can be changed or opened there. */
  protected readonly isExample = inject(OverviewRecords).isExample;
  protected readonly selected = inject(SelectedProperty);
  protected readonly summary = this.selected.summary;

  readonly property = input.required<Address>();
  /** There are other properties to go back to. */
  readonly hasOthers = input(false);
  readonly closed = output();
  readonly addPressed = output();

  protected readonly name = computed(() => buildAddressName(this.property()));
  protected readonly place = computed(() => {
    const { address1, address2, city } = this.property();
    return [[address1, address2].filter(Boolean).join(' '), city].filter(Boolean).join(', ');
  });

  constructor() {
    // The line that was pressed went away with its list: the keyboard goes on from here.
    const isFocusLost = !!document.activeElement?.closest('[hidden]');
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    if (isFocusLost) afterNextRender(() => element.focus({ preventScroll: true }));
  }

  protected readonly edit = computed(() => this.leadTo(this.actions.edit(this.property())));
  protected readonly book = computed(() => this.leadTo(this.actions.book(this.property())));
  protected readonly nextJob = computed(() => {
    const { nextJob } = this.summary();
    return nextJob && { ...nextJob, opens: this.leadTo(this.actions.nextJob(this.property(), nextJob)) };
  });
  protected readonly lastJob = computed(() => {
    const { lastJob } = this.summary();
    return lastJob && { ...lastJob, opens: this.leadTo(this.actions.lastJob(this.property(), lastJob)) };
  });
  protected readonly attention = computed(() =>
    this.summary().attention.map((line) => ({
      ...line,
      icon: ICONS[line.kind],
      opens: this.leadTo(this.actions.attention(this.property(), line)),
    })),
  );

  protected async logJob(): Promise<void> {
    await this.actions.ask(`${translate('I need to log a job that was completed at')} ${this.name()}.`);
  }

  private leadTo(opener: Opener): Opener {
    return this.isExample() ? null : opener;
  }
}
