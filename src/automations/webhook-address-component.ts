import { Component, computed, inject, input } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { UtilService } from '~/core/util/util-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';

/** The address that starts the workflow with this token. */
@Component({
  selector: 'app-webhook-address',
  imports: [ImageComponent, LoadErrorComponent],
  template: `
    @if (me.data()) {
      <div>
        <code>{{ address() }}</code>
        <vesk-image class="no-margin" src="assets/svg/copy.svg" label="Copy" (action)="copyWebhook()" />
      </div>
    } @else {
      <vesk-load-error [query]="me" />
    }
  `,
  styles: `
    div {
      display: flex;
      align-items: center;
      gap: 12px;
      padding: 8px 10px;
      border: 1px solid var(--vesk-border);
      border-radius: var(--vesk-radius-sm);
      background: var(--vesk-bg-raised);
    }
    code {
      flex: 1;
      font-size: 12px;
      overflow-wrap: anywhere;
    }
  `,
})
export class WebhookAddressComponent {
  private readonly client = inject(ClientService);
  private readonly util = inject(UtilService);

  readonly token = input.required<string>();

  protected readonly me = query(() => this.client.me);
  protected readonly address = computed(
    () => (this.me.data()?.customer_account?.workflow_webhook_url ?? '') + this.token(),
  );

  protected copyWebhook(): void {
    void this.util.copyToClipBoard(this.address());
  }
}
