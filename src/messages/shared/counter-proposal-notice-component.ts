/*
 * Decides from a message's text or a given dispute whether to show a notice, and leads from its
 * button to the dispute. The same computed flag drives the template and the host's display, so a
 * hidden notice leaves no padding or gap. The button hands over a test that picks the dispute to
 * open.
 */
import { Component, computed, inject, input } from '@angular/core';
import { DisputeOpener } from '~/job/shared/disputes/dispute-opener';
import { waitsForCustomer } from '~/job/shared/disputes/dispute-types';
import type { ConciergeItem } from '~/models/concierge-item';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/**
 * A notice that opens the dispute, under a message about a counter-proposal. Under any other text it takes no room.
 *
 *     <app-counter-proposal-notice [text]="message.content.text" />
 */
@Component({
  selector: 'app-counter-proposal-notice',
  imports: [ButtonComponent, TextComponent],
  template: `
    @if (isShown()) {
      <span aria-hidden="true">⚠️</span>
      <div>
        <vesk-text class="bold" body="Action Required" />
        <vesk-text secondaryBody="Review and respond to this counter-proposal" />
        <vesk-button class="secondary" type="button" text="Go to Job Page" smallText [action]="openDispute" />
      </div>
    }
  `,
  styles: `
    :host {
      gap: 8px;
      padding: 10px 12px;
      border-radius: var(--vesk-radius-md);
      background: linear-gradient(var(--vesk-amber-soft) 0 0), var(--vesk-bg-card);
    }
    div {
      display: grid;
      justify-items: start;
      gap: 4px;
    }
  `,
  host: { '[style.display]': 'isShown() ? "flex" : "none"' },
})
export class CounterProposalNoticeComponent {
  private readonly disputes = inject(DisputeOpener);

  readonly text = input<string | null>();
  /** Replaces `text`: the notice shows if this dispute waits for the customer. */
  readonly dispute = input<ConciergeItem>();
  readonly backPage = input('messages');

  protected readonly isShown = computed(() => {
    const dispute = this.dispute();
    // Either condition is enough. The match is case-sensitive: "Pro counterproposed" shows the
    // notice, "Counterproposed" does not. Null or missing text counts as no match.
    return !!this.text()?.includes('counterproposed') || (!!dispute && waitsForCustomer(dispute));
  });

  /**
   * An arrow field, so `this` survives being passed as the button's action. With a dispute set,
   * only the item with its id matches; otherwise any item waiting for the customer does.
   */
  protected readonly openDispute = () =>
    this.disputes.goToDisputeResolution(this.backPage(), (item) =>
      this.dispute() ? item.id === this.dispute()?.id : waitsForCustomer(item),
    );
}
