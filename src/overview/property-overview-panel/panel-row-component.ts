import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { ListItemComponent } from '~/ui-kit/layout/list-item/list-item-component';
import { PropertyActions, type Target } from '../property-actions';
import type { Tone } from '../tone';

/** One line of the panel. It is a button where it leads somewhere. */
@Component({
  selector: 'app-panel-row',
  imports: [ListItemComponent],
  template: `
    <vesk-list-item
      [translate]="false"
      [icon]="icon()"
      [header]="title()"
      [body]="text()"
      [badge]="tag()"
      [tone]="tone()"
      [action]="open()"
    >
      <ng-content />
    </vesk-list-item>
  `,
  styles: `
    app-panel-row {
      display: block;

      + app-panel-row {
        border-top: 1px solid var(--vesk-border);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PanelRowComponent {
  private readonly actions = inject(PropertyActions);

  readonly icon = input.required<string>();
  readonly title = input.required<string>();
  readonly text = input('');
  readonly tag = input('');
  readonly tone = input<Tone | null>(null);
  readonly opens = input<Target | null>(null);

  protected readonly open = computed(() => {
    const target = this.opens();
    return target && (() => this.actions.open(target));
  });
}
