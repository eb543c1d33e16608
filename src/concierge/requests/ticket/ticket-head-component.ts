import { Component, computed, input } from '@angular/core';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import type { ConciergeItem } from '~/models/concierge-item';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { textBlockMessages } from '../../shared/chat-session';
import { CONCIERGE_TASK, getStatusIcon, ticketOf } from '../../shared/tickets';

/** Shows what an item is about and, as the component's content, its state. Without a ticket, it shows text blocks. */
@Component({
  selector: 'app-ticket-head',
  imports: [AlertComponent, ImageComponent, TextComponent],
  template: `
    <vesk-alert>
      <div class="close">
        <h2 class="header-inline">
          @if (icon() ?? statusIcon(); as icon) {
            <vesk-image class="no-margin" width="22" [src]="icon" />
          }
          {{ title() }}
        </h2>
        @for (block of textBlocks(); track $index) {
          <vesk-text checkLineBreaks linkify [translate]="false" [body]="block.content" />
        }
        <ng-content />
      </div>
    </vesk-alert>
  `,
  styleUrl: '../requests.scss',
  styles: `
    h2.header-inline {
      display: flex;
      align-items: center;
      gap: 8px;
    }
    vesk-image {
      flex: none;
    }
  `,
})
export class TicketHeadComponent {
  readonly item = input.required<ConciergeItem>();
  /** Replaces the status icon. */
  readonly icon = input<string>();

  private readonly ticket = computed(() => ticketOf(this.item()));
  protected readonly statusIcon = computed(() => getStatusIcon(this.ticket()?.status));
  protected readonly textBlocks = computed(() => (this.ticket() ? [] : textBlockMessages(this.item())));
  protected readonly title = computed(() => {
    const { type, header_text } = this.item();
    const subject = this.ticket()?.subject;
    return type === CONCIERGE_TASK ? (subject ?? header_text) : (header_text ?? subject);
  });
}
