import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { WindowService } from '~/core/window/window-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { RunningSummaryComponent } from '../../shared/running-summary-component';
import { DayTimesComponent } from '../choosing/day-times-component';
import { type TimeOption, daysAfter } from '../choosing/time-days';
import type { MoreTimesParams, MoreTimesResult } from './more-times-params';

/**
 * Asks for the other times of a plan with two or three visits a week. Parameters: `MoreTimesParams`. Closes with a
 * `MoreTimesResult`. If it is open as a page, the page below gets the result as the value `moreTimes`.
 */
@Component({
  selector: 'app-more-times-modal',
  imports: [
    AlertComponent,
    DayTimesComponent,
    RunningSummaryComponent,
    ScrollWrapperComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  template: `
    <vesk-top-nav title="Select Times" (closeItemAction)="close()" />
    <app-scroll-wrapper>
      <app-running-summary
        buttonText="Confirm Selected Times"
        [rows]="rows()"
        [price]="values.price"
        [action]="close"
        [disabled]="!result().completed"
      />
      <vesk-wrapper class="extra-top-padding extra-bottom-padding">
        <h2 class="title-inline">
          {{ (asksThird() ? 'Select Third Time' : 'Select Second Time') | translate }}
        </h2>
        @if (days().length) {
          <app-day-times
            [days]="days()"
            [value]="(asksThird() ? third() : second())?.value"
            (timeChosen)="pick($event)"
          />
        } @else {
          <vesk-alert class="text-center"><vesk-text helper="No Times Available" /></vesk-alert>
        }
      </vesk-wrapper>
    </app-scroll-wrapper>
  `,
  styles: `
    h2 {
      margin: 0 0 12px;
    }
  `,
})
export class MoreTimesModalComponent {
  private readonly params = inject(PageParams);
  private readonly modal = inject<ModalRef<MoreTimesResult>>(ModalRef, { optional: true });
  private readonly panel = inject(RightSidePanelService);
  private readonly windowService = inject(WindowService);
  private readonly scroller = viewChild.required(ScrollWrapperComponent);

  protected readonly values = this.params.all() as Partial<MoreTimesParams>;
  protected readonly second = signal<TimeOption | undefined>(undefined);
  protected readonly third = signal<TimeOption | undefined>(undefined);

  protected readonly asksThird = computed(() => !!this.values.thriceAWeek && !!this.second());
  protected readonly days = computed(() => {
    const [days, second] = [this.values.dateTimes ?? [], this.second()];
    return second && this.asksThird() ? daysAfter(days, second) : days;
  });
  protected readonly result = computed((): MoreTimesResult => ({
    completed: !!(this.values.thriceAWeek ? this.third() : this.second()),
    timesSelected: [this.second(), this.third()].filter((time) => time !== undefined),
  }));
  protected readonly rows = computed(() => {
    const { frequencyLabel = translate('Select Service'), firstTime, thriceAWeek } = this.values;
    const texts = [
      frequencyLabel,
      label(firstTime, 'ddd MMM d') ?? translate('Select First Time'),
      label(this.second(), 'dddd MMM d') ?? translate('Select Second Time'),
      label(this.third(), 'dddd MMM d') ?? translate('Select Third Time'),
    ];
    return texts.slice(0, thriceAWeek ? 4 : 3).map((text) => ({ text }));
  });

  protected readonly close = () => {
    if (this.modal) this.modal.close(this.result());
    else void this.panel.leavePage(this.params, { values: { moreTimes: this.result() } });
  };

  protected pick(time: TimeOption): void {
    (this.asksThird() ? this.third : this.second).set(time);
    if (!this.result().completed) return this.scroller().scrollTo({ top: 0 });
    this.values.report?.(this.result());
    if (this.windowService.isDesktopRes) this.close();
  }
}

function label(option: TimeOption | undefined, pattern: string): string | undefined {
  return (
    option &&
    translate('{day} at {time}', { day: formatDateTime(option.date, pattern), time: option.viewValue })
  );
}
