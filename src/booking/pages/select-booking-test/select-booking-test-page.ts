import { Component, inject, signal } from '@angular/core';
import { FeatureVariants } from '~/core/analytics/feature-variants';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { BookService } from '../../shared/book-service';

const BOXES = [
  { label: 'Show Star Rating Filter', flag: 'STAR_RATING_FILTER', on: 'control', off: 'dont-show' },
  {
    label: 'Show Percent Chance Acceptance',
    flag: 'PERCENT_CHANCE_ACCEPTANCE',
    on: 'control',
    off: 'dont-show',
  },
  { label: 'Show Category List View', flag: 'SELECT_CATEGORY_DESIGN', on: 'list', off: 'control' },
  { label: 'Use Dark Theme (App Theme Experiment)', flag: 'APP_THEME', on: 'control', off: 'light' },
] as const;

/** Lets testers choose the experiments before they book. Parameters: `BookJobParams`, which are passed on. */
@Component({
  selector: 'app-select-booking-test-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    CheckboxComponent,
    PageComponent,
    TextComponent,
    TranslatePipe,
  ],
  template: `
    <app-page title="Select Booking Test" canGoBack padding="both">
      <vesk-card>
        <h2 class="header-inline no-margin">{{ 'Select Booking Test' | translate }}</h2>
        <vesk-text secondaryBody="Choose which residential booking variant to test:" />
      </vesk-card>
      <vesk-card>
        @for (box of boxes; track box.flag) {
          <vesk-checkbox
            [label]="box.label"
            [checked]="box.isChecked()"
            (checkedChange)="box.isChecked.set(!!$event)"
          />
        }
      </vesk-card>
      @for (option of testOptions; track option.variant) {
        <vesk-card class="card-button-only">
          <vesk-card-button (action)="selectVariant(option.variant)">
            <vesk-text [header]="option.label" />
          </vesk-card-button>
        </vesk-card>
      }
    </app-page>
  `,
})
export class SelectBookingTestPage {
  private readonly params = inject(PageParams);
  private readonly variants = inject(FeatureVariants);
  private readonly bookService = inject(BookService);
  private readonly util = inject(UtilService);

  protected readonly boxes = BOXES.map((box) => ({ ...box, isChecked: signal(false) }));
  protected readonly testOptions = [
    { label: 'Control', variant: 'control' },
    { label: 'Cleaning Any Time', variant: 'cleaning-any-time' },
    { label: 'All Categories Any Time', variant: 'all-categories-any-time' },
  ];

  protected selectVariant(pageVariant: string): void {
    for (const { flag, isChecked, on, off } of this.boxes) this.variants.force(flag, isChecked() ? on : off);
    this.bookService
      .goToBookJob({ ...this.params.all(), pageVariant }, { hasSeenPlans: true })
      .catch((error: unknown) => this.util.showError(errorMessage(error)));
  }
}
