import { Component, computed, input } from '@angular/core';
import { translate } from '~/core/translation/translation-service';
import type { Opener } from '../property-actions';
import type { TimelineEvent } from './timeline';

type Entry = Omit<TimelineEvent, 'date'> & { date?: string; opens?: Opener };

/** Past and coming events at a property. If a side has none, it offers to add a job there. */
@Component({
  selector: 'app-timeline',
  template: `
    <ol>
      @for (entry of entries(); track $index) {
        <li [class]="entry.type">
          @if (entry.opens; as opens) {
            <button type="button" (click)="opens()">{{ entry.title }}</button>
          } @else {
            <span>{{ entry.title }}</span>
          }
          @if (entry.date) {
            <time>{{ entry.date }}</time>
          }
        </li>
      }
    </ol>
  `,
  styleUrl: './timeline-component.scss',
})
export class TimelineComponent {
  readonly events = input.required<readonly TimelineEvent[]>();
  readonly logJob = input<Opener>(null);
  readonly addJob = input<Opener>(null);

  protected readonly entries = computed(() => {
    const entries: Entry[] = [...this.events()];
    const lacks = (type: Entry['type']) => !entries.some((entry) => entry.type === type);
    if (!entries.length) entries.push({ type: 'today', title: translate('Today') });
    if (lacks('past')) entries.unshift({ type: 'past', title: translate('Log Job'), opens: this.logJob() });
    if (lacks('future')) entries.push({ type: 'future', title: translate('Add Job'), opens: this.addJob() });
    return entries;
  });
}
