import { Component, computed, inject, input } from '@angular/core';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { Webhook } from '../shared/webhooks/webhook';

/** Where a webhook sends which events, and whether it is active. */
@Component({
  selector: 'app-webhook-summary',
  imports: [ImageComponent, TranslatePipe],
  templateUrl: './webhook-summary-component.html',
  styleUrl: './webhook-summary-component.scss',
})
export class WebhookSummaryComponent {
  protected readonly viewer = inject(Viewer);

  readonly webhook = input.required<Webhook>();

  protected readonly isActive = computed(() => this.webhook().state === 'active');
  protected readonly events = computed(() =>
    this.webhook()
      .events.map((event) => translate(event.display_name))
      .join(', '),
  );
}
