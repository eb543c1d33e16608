import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { PropertyActions } from '../property-actions';
import type { LocationFact } from './location-facts';
import { LOCATION_KINDS, type LocationKind } from './location-kind';

/** The facts of one kind, and what can be asked for about it. */
@Component({
  selector: 'app-location-facts',
  imports: [SmallButtonComponent, TranslatePipe],
  template: `
    <dl>
      @for (fact of facts(); track $index) {
        <div>
          <dt>{{ fact.label | translate }}</dt>
          <dd>{{ fact.value }}</dd>
        </div>
      }
    </dl>
    @if (actions.canAsk) {
      <div class="actions">
        @for (action of quickActions(); track action.text) {
          <vesk-small-button
            [text]="action.text"
            [image]="'assets/svg/' + action.icon + '.svg'"
            (buttonClick)="ask(action.message)"
          />
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
    }
    dl {
      display: grid;
      gap: 6px;
      margin: 0;
      font-size: 13px;
    }
    dl > div {
      display: flex;
      justify-content: space-between;
      gap: 16px;
    }
    dt {
      flex: none;
      color: var(--vesk-text-muted);
    }
    dd {
      margin: 0;
      text-align: end;
      text-wrap: pretty;
    }
    .actions {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }
  `,
})
export class LocationFactsComponent {
  protected readonly actions = inject(PropertyActions);

  readonly kind = input.required<LocationKind>();
  readonly facts = input.required<readonly LocationFact[]>();
  readonly propertyName = input.required<string>();
  readonly asked = output();

  protected readonly quickActions = computed(() => LOCATION_KINDS[this.kind()].actions);

  protected async ask(message: string): Promise<void> {
    this.asked.emit();
    await this.actions.ask(`${translate(message)} ${this.propertyName()}.`);
  }
}
