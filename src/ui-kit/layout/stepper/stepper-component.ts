import { Component, input, linkedSignal, output, ViewEncapsulation } from '@angular/core';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { WaterfallHistoryEntry } from '~/models/waterfall-history-entry';
import type { WaterfallNotificationHistory } from '~/models/waterfall-notification-history';
import { ImageComponent } from '../../elements/image/image-component';
import { TextComponent } from '../../elements/text/text-component';
import { channelsOf } from './notification-channels';

/** The search for a pro as a timeline. A press on an event opens what is known about it. */
@Component({
  selector: 'vesk-stepper',
  imports: [ImageComponent, TextComponent, TranslatePipe],
  templateUrl: './stepper-component.html',
  styleUrl: './stepper-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class StepperComponent {
  readonly items = input<WaterfallHistoryEntry[]>([]);
  /** How the pro of the open event was notified. The page loads this on `selectionChange`. */
  readonly notificationHistory = input<WaterfallNotificationHistory | null>();

  readonly selectionChange = output<{ selectedIndex: number; previouslySelectedIndex: number }>();
  readonly viewProAction = output<number>();
  readonly viewHistoryDetails = output<WaterfallNotificationHistory>();

  protected readonly openIndex = linkedSignal<WaterfallHistoryEntry[], number>({
    source: this.items,
    computation: () => -1,
  });

  protected press(index: number): void {
    const previouslySelectedIndex = this.openIndex();
    if (index === previouslySelectedIndex) {
      this.openIndex.set(-1);
      return;
    }
    this.openIndex.set(index);
    this.selectionChange.emit({ selectedIndex: index, previouslySelectedIndex });
  }

  protected dateText(moment: string): string {
    return `${formatDateTime(moment, 'ddd MMM d', 'local')} ${formatDateTime(moment, 'h:mma', 'local')}`;
  }

  protected declinedReason(sentence: string): string {
    return sentence.replace('The pro declined,', '').replace('saying', 'said').trim();
  }

  protected readonly channels = channelsOf;
}
