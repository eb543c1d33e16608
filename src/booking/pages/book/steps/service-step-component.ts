import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type ElementRef,
  afterRenderEffect,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { BookChoices } from '../book-choices';
import { BookSteps } from '../book-steps';
import { CategoryBrowser } from '../category-browser';
import type { BookingCategory, BookingSubcategory } from '../service-categories';
import { ProSelectComponent } from './pro-select-component';
import { StepButtonsComponent } from './step-buttons-component';

/** In pixels: how far an arrow moves the tabs, and how much must be hidden before the arrow shows. */
const [STRIDE, SLACK] = [200, 10];

@Component({
  selector: 'app-service-step',
  imports: [
    ImageComponent,
    LoadErrorComponent,
    NgTemplateOutlet,
    ProSelectComponent,
    SearchInputComponent,
    StepButtonsComponent,
    TranslatePipe,
  ],
  templateUrl: './service-step-component.html',
  styleUrls: ['./step.scss', './service-step-component.scss'],
  host: { '(window:resize)': 'updateArrows()' },
})
export class ServiceStepComponent {
  private readonly steps = inject(BookSteps);
  protected readonly choices = inject(BookChoices);
  protected readonly browser = inject(CategoryBrowser);

  private readonly tabBar = viewChild<ElementRef<HTMLElement>>('tabBar');
  protected readonly showLeftArrow = signal(false);
  protected readonly showRightArrow = signal(true);

  /** A chosen pro's services are cards in every design. */
  protected readonly isList = computed(() => !this.choices.pro() && !!this.choices.design()?.isList);
  protected readonly subcategories = computed(() =>
    this.choices.pro() ? this.choices.subcategoriesOfPro() : (this.browser.active()?.subcategories ?? []),
  );

  constructor() {
    afterRenderEffect(() => {
      this.browser.matching();
      this.updateArrows();
    });
  }

  protected onProSelected(): void {
    this.browser.reset();
    this.choices.chooseSubcategory(null);
    const [only, ...others] = this.choices.subcategoriesOfPro();
    if (only && !others.length) this.selectSubcategory(only);
  }

  protected selectMainCategory(category: BookingCategory): void {
    this.browser.open(category);
    this.choices.chooseSubcategory(null);
  }

  protected selectSubcategory({ apiKey }: BookingSubcategory): void {
    this.choices.chooseSubcategory(apiKey);
    void this.steps.goNext();
  }

  protected scrollTabs(direction: 1 | -1): void {
    this.tabBar()?.nativeElement.scrollBy({ left: direction * STRIDE });
  }

  protected updateArrows(): void {
    const { scrollLeft = 0, scrollWidth = 0, clientWidth = 0 } = this.tabBar()?.nativeElement ?? {};
    this.showLeftArrow.set(scrollLeft > SLACK);
    this.showRightArrow.set(scrollWidth - clientWidth - scrollLeft > SLACK);
  }
}
