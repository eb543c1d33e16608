import { Component, computed, inject, input, output } from '@angular/core';
import { buildAddressName } from '~/account/property-names';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { Address } from '~/models/address';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { TagComponent } from '~/ui-kit/layout/tag/tag-component';
import { HouseFactsComponent } from '../house-facts/house-facts-component';
import { LocationCardComponent } from '../location/location-card-component';
import { OverviewRecords } from '../overview-records';
import { PropertyActions, type Target } from '../property-actions';
import type { AttentionLine } from '../property-summary';
import { SelectedProperty } from '../selected-property';
import { PanelRowComponent } from './panel-row-component';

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
    ButtonComponent,
    CardComponent,
    ImageComponent,
    HouseFactsComponent,
    LoadErrorComponent,
    LocationCardComponent,
    PanelRowComponent,
    SmallButtonComponent,
    TagComponent,
    TranslatePipe,
  ],
  templateUrl: './property-overview-panel-component.html',
  styleUrl: './property-overview-panel-component.scss',
  providers: [SelectedProperty],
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

  protected readonly editor = computed(() => this.leadTo(this.actions.editor(this.property().id)));
  protected readonly booking = computed(() => this.leadTo(this.actions.booking(this.property().id)));
  protected readonly book = () => this.open(this.booking());
  protected readonly nextJob = computed(() => {
    const { nextJob } = this.summary();
    return nextJob && { ...nextJob, opens: this.leadTo(this.actions.nextJob(this.property().id, nextJob)) };
  });
  protected readonly lastJob = computed(() => {
    const { lastJob } = this.summary();
    return lastJob && { ...lastJob, opens: this.leadTo(this.actions.lastJob(this.property().id, lastJob)) };
  });
  protected readonly attention = computed(() =>
    this.summary().attention.map((line) => ({
      ...line,
      icon: ICONS[line.kind],
      opens: this.leadTo(this.actions.attention(this.property().id, line)),
    })),
  );

  protected async open(target: Target | null): Promise<void> {
    if (target) await this.actions.open(target);
  }

  private leadTo(target: Target | null): Target | null {
    return this.isExample() ? null : target;
  }
}
