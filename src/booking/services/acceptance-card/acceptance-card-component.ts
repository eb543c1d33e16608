import { Component, booleanAttribute, computed, inject, input, linkedSignal } from '@angular/core';
import { query } from '~/core/data/query';
import { helpArticle } from '~/core/environment/help-article';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { AcceptanceEstimate } from '~/models/acceptance-estimate';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { BookJobService } from '../../shared/book-job-service';
import type { RequestWindow } from '../booking-payloads';

/** Above this percentage there is nothing to improve. */
const GOOD_ENOUGH = 98;

/**
 * Shows how likely it is that a pro accepts a job request. Reads the estimate itself, and doesn't mention a failure.
 *
 *     <app-acceptance-card [addressId]="addressId()" [serviceKey]="service.key" [window]="completeWindow()" />
 */
@Component({
  selector: 'app-acceptance-card',
  imports: [AlertComponent, LoaderComponent, TextComponent, TranslatePipe],
  templateUrl: './acceptance-card-component.html',
  styleUrl: './acceptance-card-component.scss',
  host: { '[hidden]': 'onlyWithEstimate() && !estimate()' },
})
export class AcceptanceCardComponent {
  private readonly bookJob = inject(BookJobService);
  private readonly util = inject(UtilService);

  readonly addressId = input.required<number>();
  readonly serviceKey = input.required<string>();
  /** Null until the window is complete. */
  readonly window = input.required<RequestWindow | null>();
  /** If set, the card is hidden without an estimate, and keeps the last one until the next arrives. */
  readonly onlyWithEstimate = input(false, { transform: booleanAttribute });

  protected readonly asked = query(() => {
    const window = this.window();
    return window && this.bookJob.requestProbability(this.addressId(), this.serviceKey(), window);
  });
  private readonly last = linkedSignal<AcceptanceEstimate | undefined, AcceptanceEstimate | undefined>({
    source: this.asked.data,
    computation: (estimate, previous) => estimate ?? previous?.value,
  });
  protected readonly estimate = computed(() =>
    this.window() && this.onlyWithEstimate() ? this.last() : this.asked.data(),
  );
  protected readonly factors = computed(() => {
    const estimate = this.estimate();
    return estimate && estimate.acceptance_probability <= GOOD_ENOUGH ? estimate.factors : [];
  });
  protected readonly article = helpArticle('acceptance-probability');

  protected goToLearnMoreProbability(): void {
    void this.util.openUrl(this.article);
  }
}
