import { booleanAttribute, Component, computed, input } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import { calculateMessageDateTime, type MessageEntry } from './message-entry';

/** A text of a conversation, or a line about the course of a job: `<app-message [message]="entry" />`. */
@Component({
  selector: 'app-message',
  imports: [CardComponent, ImageComponent, InitialsIconComponent, PhotoNoteComponent, TextComponent],
  templateUrl: './message-component.html',
  styleUrl: './message-component.scss',
})
export class MessageComponent {
  readonly message = input.required<MessageEntry>();
  /** The sender is known by a number only, and has no initials. */
  readonly isUnknownNumber = input(false, { transform: booleanAttribute });
  readonly addExtraPadding = input(true, { transform: booleanAttribute });

  protected readonly messageDateTime = computed(() => calculateMessageDateTime(this.message()));
  protected readonly sender = computed(() => {
    const { first_name = '', last_name = '' } = this.message().from_member ?? {};
    return first_name === 'Guest' ? first_name : `${first_name} ${last_name}`;
  });
}
