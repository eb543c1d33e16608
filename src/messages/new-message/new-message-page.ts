import { Component, inject } from '@angular/core';
import { together } from '~/core/data/together';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { Contacts } from '../contacts';
import { type Party, threadValues } from '../parties';

/** Everybody whom the account can write to. */
@Component({
  selector: 'app-new-message-page',
  imports: [AlertComponent, InitialsIconComponent, LoadErrorComponent, PageComponent, TextComponent],
  template: `
    <app-page title="New Message" canGoBack padding="none">
      @if (!reads.pending()) {
        @for (party of contacts.parties(); track party.room?.key ?? party.pro?.id) {
          <button type="button" (click)="write(party)">
            <vesk-initials-icon [fullName]="party.name" />
            <span class="header-inline">{{ party.name }}</span>
          </button>
        } @empty {
          @if (!reads.error()) {
            <vesk-alert class="text-center"><vesk-text helper="No Results" /></vesk-alert>
          }
        }
      }
      <vesk-load-error [query]="reads" />
    </app-page>
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      gap: 10px;
      width: 100%;
      padding: 10px;
      border: 1px solid var(--vesk-border);
      border-radius: var(--vesk-radius-md);
      background: var(--vesk-bg-card);
      font: inherit;
      text-align: left;
      cursor: pointer;
    }
  `,
})
export class NewMessagePage {
  private readonly panel = inject(RightSidePanelService);

  protected readonly contacts = new Contacts();
  protected readonly reads = together(this.contacts.numbers, this.contacts.pros);

  protected write({ name, room, pro }: Party): void {
    const other = pro ? { proId: pro.id } : { chatRoomKey: room.key, pageTitle: name };
    void this.panel.navigateTo('message-thread', threadValues(other));
  }
}
